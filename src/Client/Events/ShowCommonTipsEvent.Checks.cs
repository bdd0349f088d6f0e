namespace Halvost.Game;

// Whoever takes a price asks here first: the game knows what is missing, the world's refusal does not say it.
public sealed partial record ShowCommonTipsEvent
{
    const int notEnough = 30001;

    /// <summary>True, with a tip that names the item, when the player holds less than that of it.</summary>
    public static bool CheckPropsNumThenSendTips(PropsType type, int index, BigInteger required) =>
        Check(TableMgr.Tables.TbProps.Get(type, index), DataMgr.Inst.GetPropsNum(type, index) < required);

    /// <param name="required">-1 is never there.</param>
    public static bool CheckPropsAndSendEventMessage(int propsId, BigInteger required) =>
        Check(TableMgr.Tables.TbProps.GetOrDefault(propsId), required == -1 || DataMgr.Inst.GetPropsNum(propsId) < required);

    /// <summary>The same for several things; the first that is missing is named.</summary>
    public static bool CheckPropsAndSendEventMessage(IEnumerable<Item> price) => price.Any(part => CheckPropsAndSendEventMessage(part.Id, part.Num));

    /// <summary>For who has found out himself that it is not enough: what still flies to the purse can't be spent.</summary>
    public static void SendNotEnough(PropsType type) => Check(TableMgr.Tables.TbProps.Get(type, 0), isShort: true);

    static bool Check(CfgProps? item, bool isShort)
    {
        if (isShort) SendEventMessage(L10nHelper.Text(notEnough, L10nHelper.GetLanguage(item?.Name ?? 0)));
        return isShort;
    }
}
