using Cfg.Guild;

namespace Halvost.UI;

/// <summary>Packs for the fight against the dragon, one at a time, from the first that is not bought yet.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIDragonPacks : GuildPopup<UIDragonPacksComps>
{
    const int FightsText = 5009714, DamageText = 5009715, GuildText = 5009716, SpeedText = 5009717, WeekText = 5009723;

    /// <summary>What each pack does in the fight.</summary>
    static readonly (string Icon, int Text, int Number)[][] effects =
    [
        [("icon/dragon-orb", FightsText, 1), ("icon/guild", GuildText, 1)],
        [("stat/atk", DamageText, 10)],
        [("icon/dragon-orb", FightsText, 1), ("stat/atk", DamageText, 15), ("icon/speed", SpeedText, 3)],
    ];

    static CfgDragonFight Config => TableMgr.Tables.TbDragonFight.Data;

    static CfgShopItem Pack(int number) => TableMgr.Tables.TbShopItem.Get(Config.PackIds[number]);

    protected override void OnCreate() => Comps.mBtnClose.onClick = CloseAnimated;

    protected override void OnOpen()
    {
        IReadOnlyList<ItemPropNumComps>[] cells = [Comps.mItemPropNumCompsItems0List, Comps.mItemPropNumCompsItems1List, Comps.mItemPropNumCompsItems2List];
        for (var i = 0; i < cells.Length; i++) ShopItemExt.SetItemShopQualityBoxPropCompsItemList(cells[i], Pack(i).ShopItems);
        this.CountDown(Comps.mTmpTime, DragonFightService.Inst.DragonFightData?.RefreshTime ?? 0, static left => L10nHelper.Text(WeekText, TimeHelper.InWords(left)));
        Show(Config.PackIds.FindIndex(id => DataMgr.Inst.GetShopBuyCnt(TableMgr.Tables.TbShopItem.Get(id)) == 0));
    }

    /// <param name="number">Below 0 when all are bought.</param>
    void Show(int number)
    {
        for (var i = 0; i < Config.PackIds.Count; i++)
        {
            Comps.mTransBanner[i].SetActive(i == number);
            Comps.mTransContent[i].SetActive(i == number);
        }
        Comps.mBtnBuy.Node.SetActive(number >= 0);
        Comps.mBtnBuy.onClick = null;
        if (number < 0) return;
        Comps.mTmpPack.Value = Pack(number).GetShownName();
        for (var i = 0; i < Comps.mDragonPackLineCompsLines.Count; i++)
        {
            var line = Comps.mDragonPackLineCompsLines[i];
            line.Root.SetActive(i < effects[number].Length);
            if (i >= effects[number].Length) continue;
            SpriteLoadHelper.LoadSprite(line.mImgIcon, effects[number][i].Icon);
            line.mTmpLine.Value = L10nHelper.Text(effects[number][i].Text, effects[number][i].Number);
        }
        Comps.mTmpPrice.Value = Pack(number).GetSdkPrice();
        Comps.mBtnBuy.onClick = () => ShopItemExt.HandlerShopItem(Pack(number), () =>
        {
            if (number + 1 < Config.PackIds.Count) Show(number + 1);
            else CloseAnimated();
        });
    }
}
