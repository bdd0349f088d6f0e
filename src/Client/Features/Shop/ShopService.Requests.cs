using Buf;
using Cfg;

namespace Halvost.Game;

public sealed partial class ShopService
{
    static ShopSummonType? TypeOf(PropsType kind) => kind switch
    {
        PropsType.Gear => ShopSummonType.Equipment,
        PropsType.Skill => ShopSummonType.Skill,
        PropsType.Pet => ShopSummonType.Pet,
        _ => null,
    };

    /// <summary>What the last summon brought, one entry a card.</summary>
    public IReadOnlyList<DeltaProps> ShopSummerDrops { get; private set; } = [];

    /// <summary>What the player had of that kind before the last summon. A skill and a pet may have the same number.</summary>
    public List<int> OldSummPropIdList { get; } = [];

    /// <param name="propsType">Gear, Skill or Pet.</param>
    public int GetSummerExp(PropsType propsType) =>
        ShopSummonData.Exp.TryGetValue((int)(TypeOf(propsType) ?? throw new ArgumentOutOfRangeException(nameof(propsType))), out var exp) ? exp : 0;

    /// <summary>Takes something free or pays with items.</summary>
    /// <param name="shows">False where the buyer shows in his own way what it brought.</param>
    public async Task<Result<S2CShopBuy>> RequestShopBuy(int id, bool shows = true)
    {
        var result = await Ask<S2CShopBuy>(new C2SShopBuy { Id = id }, reply => Data = reply.ShopData ?? Data, tells: true);
        if (!result.Ok) return result;
        if (shows) result.Reply!.DropDatas.HandlerUICommGet();
        OnBought(id);
        return result;
    }

    /// <param name="costType">0 for tickets, 1 for gems, 2 for a free summon.</param>
    public async Task<Result<S2CShopSummon>> RequestShopSummon(PropsType propsType, int count, int costType)
    {
        var oldExp = GetSummerExp(propsType);
        var request = new C2SShopSummon { PropType = (int)propsType, Count = count, CostType = costType };
        var result = await Ask<S2CShopSummon>(request, reply => Take(propsType, reply), tells: true);
        if (!result.Ok) return result;
        if (TypeOf(propsType) is { } type) ShopExpUpdateEvent.SendEventMessage(type, oldExp, GetSummerExp(propsType), count);
        DataMgr.Inst.RefAdRedPoint();
        SdkEventHelp.Current?.ShopSummon(count, $"{propsType}", costType);
        return result;
    }

    void Take(PropsType propsType, S2CShopSummon reply)
    {
        OldSummPropIdList.Clear();
        OldSummPropIdList.AddRange(propsType switch
        {
            PropsType.Skill => SkillService.Inst.SkillData.SkillsLevel.Keys,
            PropsType.Pet => PetService.Inst.PetData.PetsLevel.Keys,
            _ => MagicPropsService.Inst.MagicPropsData.ArmorsLevel.Keys.Concat(MagicPropsService.Inst.MagicPropsData.WeaponsLevel.Keys),
        });
        ShopSummerDrops = reply.DropDatas;
        ShopSummonData = reply.ShopSummonData ?? ShopSummonData;
    }
}
