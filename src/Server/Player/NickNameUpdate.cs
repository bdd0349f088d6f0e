namespace Halvost.Server;

/// <summary>The first name is free.</summary>
sealed class NickNameUpdate : Handler<C2SPlayerNickNameUpdate, S2CPlayerNickNameUpdate>
{
    protected override S2CPlayerNickNameUpdate Answer(Call call, C2SPlayerNickNameUpdate request)
    {
        var player = call.Player;
        var card = player.Data.PlayerData.BaseData;
        var name = NickName.Check(request.NickName) ?? throw new Refusal(ErrorCode.InvalidWords, "no proper name");
        var paid = card.NickName.Length > 0 ? player.Bag.Pay(PropsType.Gem, TableMgr.Tables.TbCommon.Data.ChangeNameGem) : new Receipt();
        card.NickName = name;
        return new() { BaseData = card.Clone(), CostDatas = { paid.Costs } };
    }
}
