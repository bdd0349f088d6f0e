namespace Halvost.Content.Tables;

/// <summary>A relic's level is the count of its item, and each is bought. SubPage is the level from which it rises, 0 to draw it.</summary>
sealed partial class ShopItems
{
    static void AddRelics(TableRows rows)
    {
        var steps = rows.Of(CfgRelicEnhance.TableFile).Cast<CfgRelicEnhance>().ToLookup(step => step.Class);
        foreach (var relic in rows.Of(CfgRelic.TableFile).Cast<CfgRelic>().Where(relic => !relic.IsLent))
        {
            var item = Ids.Props.Of(PropsType.Relic, relic.Id);
            if (relic.LockCfg.LockType == LockType.None) rows.Add(Level(0, (int)relic.Cost));
            // Asked for after its video.
            if (relic.LockCfg.LockType == LockType.Ad) rows.Add(Level(0, 0) with { BuyType = ShopBuyType.Free, PropPrice = [] });
            rows.Add(steps[relic.Class].Select(step => Level(step.Level - 1, (int)step.Cost)));

            CfgShopItem Level(int from, int coins) =>
                Goods(Ids.Shop.Relic(relic.Id, from), ShopItemPage.Unlock, item, 1, Ids.Props.RelicCoin, coins, ShopLimitType.Forever, 1) with { SubPage = from };
        }

        int cushion = Ids.Props.Of(PropsType.Relic, Ids.Relic(RelicType.ChickenCushion)), necklace = Ids.Props.Of(PropsType.Relic, Ids.Relic(RelicType.RubyNecklace));
        rows.Add(
            ForGems(Ids.Shop.CushionPack, ShopItemPage.Weekly, 300, ShopLimitType.Forever, [Reward.Of(cushion, 1), Reward.Of(Ids.Props.RelicCoin, 1000)], off: 0) with { Name = TextIds.PropsName(cushion) },
            Pack(Ids.Shop.NecklacePack, ShopItemPage.Package, 6, Once, [Reward.Of(necklace, 1), Reward.Of(Ids.Props.RelicCoin, 1500), Reward.Of(Ids.Props.Gem, 300)]) with { Name = TextIds.PropsName(necklace) });
    }
}
