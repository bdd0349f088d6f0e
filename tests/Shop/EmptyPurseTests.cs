namespace Halvost.Tests.Shop;

/// <summary>Somebody who owns nothing taps everything that costs something. He reads what is missing, and the world isn't asked.</summary>
public sealed class EmptyPurseTests : IDisposable
{
    readonly ShopFloor floor = new();
    readonly List<string> tips = [];

    public void Dispose() => floor.Dispose();

    void Expect(PropsType missing, Action tap, int index = 0)
    {
        tips.Clear();
        tap();
        floor.Table.Field.Step(20);
        Assert.Equal([L10nHelper.Text(30001, L10nHelper.Text(TableMgr.Tables.TbProps.Get(missing, index)!.Name))], tips);
        // A request would have been refused.
        Assert.Empty(floor.Table.Field.Errors);
    }

    [Fact]
    public void WhatIsMissingIsNamed()
    {
        var field = floor.Table.Field;
        field.Unlock(SystemUnLockType.FlowerRoom, SystemUnLockType.Mine);
        field.Change(player =>
        {
            player.Data.ShopData.Shops[TableMgr.Tables.TbCommon.Data.VipCardShopItemId] = 1;
            foreach (var (id, _) in player.Data.PropsData.Props.ToArray()) player.Bag.Pay(id, player.Bag.Count(id));
        });
        // It would earn something, and talk.
        Events.Send(new BattleRunSwitchEvent(BattleType.MainLine, false));
        field.Hear<ShowCommonTipsEvent>(e => tips.Add(e.Tips));

        foreach (var row in TableMgr.Tables.TbShopItem.DataList.Where(row => row.PropPrice is [{ Num.Sign: > 0 }, ..]))
            Expect(row.PropPrice[0].CfgProps.Type, () => ShopItemExt.HandlerShopItem(row));

        floor.Open<UIShop>();
        foreach (var panel in ShopFloor.Window<UIShop>().Panels)
            Expect(PropsType.Gem, panel.mItemShopGreenBtnCompsGet11.mBtnGet.onClick!);
        foreach (var ticket in (PropsType[])[PropsType.RandomRoll, PropsType.AssignRoll])
            Expect(ticket, () => ArenaWindows.Fight(ShopFloor.Window<UIShop>(), ticket, new()).Forget());
        floor.Close<UIShop>();

        floor.Open<UIReSearchTicket>();
        Expect(PropsType.ResearchScroll, ShopFloor.Window<UIReSearchTicket>().Comps.mBtnresearch.onClick!);

        floor.Open(new UIMineVip.Args(PropsType.Drill));
        Expect(PropsType.Drill, ShopFloor.Window<UIMineVip>().Comps.mBtnresearch.onClick!);
        floor.Open(new UIFarmFertilize.Args(1));
        Expect(PropsType.Fertilizer, ShopFloor.Window<UIFarmFertilize>().Comps.mBtnFertilize.onClick!);
        floor.Open(new UIFarmPlantAndSeed.Args(0));
        Expect(PropsType.Seed, ShopFloor.Window<UIFarmPlantAndSeed>().Comps.mBtnMerge.onClick!, TableMgr.Tables.TbSeed.DataList[0].Id);
    }
}
