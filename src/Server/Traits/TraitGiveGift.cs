namespace Halvost.Server;

/// <summary>Flowers for the leader: what is not locked of their kind is rolled anew.</summary>
sealed class TraitGiveGift : Handler<C2STraitGiveGift, S2CTraitGiveGift>
{
    protected override S2CTraitGiveGift Answer(Call call, C2STraitGiveGift request)
    {
        var (list, kind, bag, common) = (TraitFeature.ListOf(call.Player, request.Type), (PropsType)request.Type, call.Player.Bag, TableMgr.Tables.TbCommon.Data);
        Call.Require(!TraitGifts.IsAllLocked(list), reason: "every line is locked");
        var (price, experience) = (TraitGifts.Price(kind, list), common.TraitFlowerExpPropId[kind]);
        var before = TraitGifts.LevelOf(bag.Count(experience)).Level;
        var paid = bag.Pay(common.TraitFlowerPropId[kind], price);
        var got = bag.Add(experience, price);
        TraitGifts.Give(list, kind, before, TraitGifts.LevelOf(bag.Count(experience)).Level, call.World.Random);
        return new() { TraitInfo = list, DropDatas = { got.Gains }, CostDatas = { paid.Costs } };
    }
}
