namespace Halvost.UI;

/// <summary>A summon button. It decides how the next press is paid: with tickets as long as there are any.</summary>
public sealed partial class ItemShopGreenBtnComps
{
    const int CountText = 512001;

    /// <summary>By the panel: skills, pets, gear.</summary>
    public static readonly PropsType[] TicketTypes = [PropsType.SkillTicket, PropsType.PetTicket, PropsType.MagicGearTicket];
    public static readonly PropsType[] PropsTypes = [PropsType.Skill, PropsType.Pet, PropsType.Gear];

    /// <summary>Whether the last summon from any button was paid with tickets.</summary>
    public static bool IsLastUseTicket { get; set; }

    int type;
    PropsType currency;

    public BigInteger ConsumeTicket { get; private set; }
    public BigInteger ConsumeGem { get; private set; }

    /// <summary>Summons of the next press.</summary>
    public int SummCnt { get; private set; }

    public bool IsAllowConsume() => ConsumeTicket.Sign > 0 || ConsumeGem.Sign > 0;

    /// <summary>True, with a tip that names it, when something is missing for the next press.</summary>
    public bool IsShort()
    {
        if (IsAllowConsume()) return false;
        ShowCommonTipsEvent.SendNotEnough(currency);
        return true;
    }

    public ReceiveType SummonReceiveType => ConsumeGem.Sign > 0 ? ReceiveType.Gem : ReceiveType.None;

    /// <summary>Looks at what the player has. To be called before each press too.</summary>
    public void PlanB(int type, ConsumeValue consumeValue)
    {
        var common = TableMgr.Tables.TbCommon.Data;
        (this.type, ConsumeTicket, ConsumeGem, SummCnt) = (type, 0, 0, 0);
        var (count, price) = (consumeValue.Count, consumeValue.Consume);
        var tickets = DataMgr.Inst.GetPropsNum(TicketTypes[type]);
        currency = tickets.Sign > 0 ? TicketTypes[type] : PropsType.Gem;
        var isPayable = tickets.Sign > 0 || DataMgr.Inst.UIGemNum >= price;
        SpriteLoadHelper.LoadSprite(mImgGet, isPayable ? "kit/button-gold" : "kit/button-gray");
        mRedPointCompsItemRedPoint.Hide();
        mTmpGetNum.Value = Label(count);
        if (tickets.Sign <= 0)
        {
            mImgCost.OverrideSprite = null;
            mTmpCost.ShowPrice(PropsType.Gem, price, DataMgr.Inst.UIGemNum);
            if (isPayable) (SummCnt, ConsumeGem) = (count, price);
            return;
        }
        if (tickets < count && count == common.ShopGetGemBtn3.Count) return;
        count = (int)BigInteger.Min(tickets, count);
        (SummCnt, ConsumeTicket) = (count, count);
        SpriteLoadHelper.LoadOverrideSprite(mImgCost, TableMgr.Tables.TbProps.Get(TicketTypes[type], 0)!.Icon);
        mTmpCost.ShowPrice(TicketTypes[type], count, tickets);
        mTmpGetNum.Value = Label(count);
        mRedPointCompsItemRedPoint.Show(RedDotType.RedDot);
    }

    /// <summary>Two buttons that would do the same are one.</summary>
    public void ShowBeside(ItemShopGreenBtnComps few) => Root.SetActive(SummCnt == 0 || SummCnt != few.SummCnt);

    internal static string Label(int count) => L10nHelper.Text(CountText, count);

    /// <summary>Summons as planned. False when the server refused.</summary>
    public async Task<bool> Consume(bool quiet = false)
    {
        IsLastUseTicket = ConsumeTicket.Sign > 0;
        var (error, _) = await ShopService.Inst.RequestShopSummon(PropsTypes[type], SummCnt, IsLastUseTicket ? 0 : 1, quiet);
        return error == ErrorCode.None;
    }
}
