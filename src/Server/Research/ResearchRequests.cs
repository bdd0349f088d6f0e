namespace Halvost.Server;

/// <summary>Pays for the next level of a research; one runs at a time.</summary>
sealed class ReSearchStart : Handler<C2SReSearchStart, S2CReSearchStart>
{
    protected override S2CReSearchStart Answer(Call call, C2SReSearchStart request)
    {
        var (player, data) = (call.Player, call.Player.Data.ReSearchData);
        ResearchFeature.RequireOpen(player);
        var node = TableMgr.Tables.TbReSearch.GetOrDefault(request.Id) ?? throw new Refusal(ErrorCode.Error, $"no research {request.Id}");
        var level = ResearchFeature.LevelOf(data, node.Id);
        Call.Require(data.ReSearchIngId == 0, ErrorCode.ResearchIng);
        Call.Require(StatsSources.IsResearchOpen(node, data), ErrorCode.ResearchUnlock);
        Call.Require(level < node.MaxLevel, ErrorCode.ResearchMaxLevel);
        var paid = player.Bag.Pay(PropsType.OreCube, node.ResourceCost.GetValue(level + 1));
        (data.ReSearchIngId, data.ReSearchIngStarTime) = (node.Id, (int)call.Now);
        return new() { ReSearchIngId = data.ReSearchIngId, ReSearchIngStarTime = data.ReSearchIngStarTime, CostDatas = { paid.Costs } };
    }
}

sealed class ReSearchComplete : Handler<C2SReSearchComplete, S2CReSearchComplete>
{
    /// <summary>Seconds that the game's clock may be ahead.</summary>
    const int Patience = 2;

    protected override S2CReSearchComplete Answer(Call call, C2SReSearchComplete request)
    {
        Call.Require(ResearchFeature.Left(call) < 1 + Patience, ErrorCode.ResearchVerifyFail);
        ResearchFeature.Complete(call.Player);
        return Now(call.Player.Data.ReSearchData);
    }

    // The next one may have begun since.
    protected override S2CReSearchComplete Repeated(Player player, S2CReSearchComplete reply) => Now(player.Data.ReSearchData);

    static S2CReSearchComplete Now(ReSearchData data) => new() { ReSearchIngId = data.ReSearchIngId, ReSearchIngStarTime = data.ReSearchIngStarTime, ReSearchData = { data.ReSearchData_ } };
}

/// <summary>Shortens the running research.</summary>
sealed class ReSearchSpeedUp : Handler<C2SReSearchSpeedUp, S2CReSearchSpeedUp>
{
    protected override S2CReSearchSpeedUp Answer(Call call, C2SReSearchSpeedUp request)
    {
        var (player, data, common) = (call.Player, call.Player.Data.ReSearchData, TableMgr.Tables.TbCommon.Data);
        var left = ResearchFeature.Left(call);
        var paid = new Receipt();
        // A second quick tap must not pay for what is done.
        Call.Require(left > 0, ErrorCode.ResearchVerifyFail);
        data.ReSearchIngStarTime -= (int)Math.Min(left, (ResearchSpeedUp)request.Type switch
        {
            ResearchSpeedUp.Tickets => Tickets(),
            ResearchSpeedUp.VipCard => VipCard(),
            ResearchSpeedUp.Gems => Gems(),
            ResearchSpeedUp.Video => Video(),
            _ => throw new Refusal(ErrorCode.Error, $"no speed-up {request.Type}"),
        });
        return new() { ReSearchIngStarTime = data.ReSearchIngStarTime, ReSearchVipCdTime = data.ReSearchVipCdTime, CostDatas = { paid.Costs } };

        long Tickets()
        {
            Call.Require(request.TicketCount >= 0, reason: $"{request.TicketCount} tickets");
            // No more than help.
            var count = Math.Min(request.TicketCount, ResearchTime.Tickets(left));
            paid = player.Bag.Pay(PropsType.ResearchScroll, count);
            return (long)count * common.ResearchTicketSecond;
        }

        long VipCard()
        {
            Call.Require(ShopLimits.HasVipCard(player.Data.ShopData), reason: "he has no card");
            Call.Require(data.ReSearchVipCdTime <= call.Now, reason: "the card rests");
            data.ReSearchVipCdTime = (int)call.Now + common.ResearchVipSpeedCd;
            return common.ResearchVipSpeedSecond;
        }

        long Gems()
        {
            paid = player.Bag.Pay(PropsType.Gem, ResearchTime.GemPrice(left));
            return left;
        }

        long Video()
        {
            Call.Require(player.Own.ResearchVideos < TableMgr.Tables.TbAdConfig.GetByAdType(AdType.ReSearch)?.AdTimesLimit, reason: "no videos are left today");
            player.Own.ResearchVideos++;
            return common.ReSearchSpeedAd;
        }
    }
}
