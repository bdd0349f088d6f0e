/*
 * Fills a popup with one merge piece: its rarity, icons and level, its stats compared with the
 * piece now worn of the same kind, and the bonuses from enhancing. The kind and level come in as
 * Args, and OnRefresh reads everything else from the tables and DataMgr. Both lists of rows are
 * built in advance, so rows are filled or hidden, never created, and the content's height is
 * worked out from the number filled.
 */
namespace Halvost.UI;

/// <summary>Describes a piece of the merge board: a kind and a level.</summary>
[Window(Constants.UIBottomOrder)]
public sealed class UICombineEquipmentInfo : UIPopup<UICombineEquipmentInfoComps>
{
    public sealed record Args(EquipmentType Type, int Level) : WindowArgs<UICombineEquipmentInfo>;

    const float EmptyHeight = 312, RowHeight = 50, HeaderHeight = 48;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mOBtnMask.onClick = CloseAnimated;
    }

    protected override void OnRefresh()
    {
        var (type, level) = Given<Args>()!;
        var tables = TableMgr.Tables;
        if (tables.TbEquipment.Get(type, level) is not { } piece) return;
        // May be null when the table has no row for the worn level; each stat is then compared
        // with 0.
        var worn = tables.TbEquipment.Get(type, DataMgr.Inst.GetUsingEquipmentLevel(type));

        Comps.mTmpTitle.Value = type.GetLanguage();
        SpriteLoadHelper.LoadRarityBg(Comps.mImgRarity, piece.Rarity);
        SpriteLoadHelper.LoadSprite(Comps.mImgIcon, piece.GetIconPath());
        SpriteLoadHelper.LoadSprite(Comps.mImgType, $"Assets/Res/Textures/UI/Grow_Equip_weapon/icon_equipment_{(int)type}.png");
        Comps.mTmpRarity.Value = piece.Rarity.GetLanguage();
        Comps.mTmpRarity.Color = Constants.RarityInks[(int)piece.Rarity - 1];
        Comps.mTmpName.Value = L10nHelper.Text(piece.Name);
        Comps.mTmpLevel.Value = level.ToString(CultureInfo.InvariantCulture);

        var shown = 0;
        // The counter is both the next free row and the number shown, so stats of zero leave no
        // gap. Stats beyond the last row are left out.
        foreach (var stat in piece.Stats)
            if (!stat.Value.IsZero && shown < Comps.mCombineEquipmentInfoStatsCompsStatsList.Count)
                Show(Comps.mCombineEquipmentInfoStatsCompsStatsList[shown++], stat.Type, stat.Value, worn?.Stats.Find(s => s.Type == stat.Type)?.Value ?? 0);
        for (var i = shown; i < Comps.mCombineEquipmentInfoStatsCompsStatsList.Count; i++) Comps.mCombineEquipmentInfoStatsCompsStatsList[i].Root.SetActive(false);

        var places = tables.TbEquipmentEnhance.GetOrDefault(type)?.Stats ?? [];
        var enhanced = 0;
        for (var i = 0; i < Comps.mCombineEquipmentInfoStatsCompsEnhanceList.Count; i++)
        {
            var row = Comps.mCombineEquipmentInfoStatsCompsEnhanceList[i];
            // The outer list goes by level and the inner one by position. A level above the table
            // is held at its last row: 12 with 10 rows gives 10, read at index 9. 0 hides the row.
            var at = places.Count > 0 && i < places[0].Count ? Math.Min(DataMgr.Inst.GetEquipmentEnhancePosLevel((int)type, i), places.Count) : 0;
            row.Root.SetActive(at > 0);
            if (at < 1) continue;
            enhanced++;
            var add = places[at - 1][i].Stats;
            // Comparing the value with itself hides the difference and both arrows. Show also
            // writes the plain value, so the one with the plus sign has to follow it.
            Show(row, add.Type, add.Value, add.Value);
            row.mTmpValue.Value = "+" + StatsValueFormatter.Format(add);
        }
        Comps.mTransEnhance.SetActive(enhanced > 0);
        // Two stats and one bonus give 312 + 3 * 50 + 48 = 510; without a bonus the header's 48
        // falls away.
        Comps.mRectContent.Height = EmptyHeight + (shown + enhanced) * RowHeight + (enhanced > 0 ? HeaderHeight : 0);
        base.OnRefresh();
    }

    /// <summary>
    /// 120 against 100 shows a difference of 20 with the up arrow, 80 shows -20 with the down
    /// arrow, and equal values show neither.
    /// </summary>
    static void Show(CombineEquipmentInfoStatsComps row, StatsType type, BigInteger value, BigInteger than)
    {
        var stat = TableMgr.Tables.TbStats.Get(type);
        row.Root.SetActive(true);
        SpriteLoadHelper.LoadSprite(row.mImgIcon, stat.Icon);
        row.mTmpName.Value = L10nHelper.Text(stat.Name);
        row.mTmpValue.Value = StatsValueFormatter.Format(type, value);
        row.mTmpDelta.Node.SetActive(value != than);
        row.mTmpDelta.Value = StatsValueFormatter.Format(type, value - than);
        row.mTmpDelta.Color = value > than ? Palette.Moss : Palette.Brick;
        row.mImgUp.Node.SetActive(value > than);
        row.mImgDown.Node.SetActive(value < than);
    }
}
