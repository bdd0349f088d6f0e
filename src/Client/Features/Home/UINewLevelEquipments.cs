using Cfg.Equipment;

namespace Halvost.UI;

/// <summary>Presents a piece that is about to be worn. Its one way out puts it on.</summary>
[Window(Constants.UIBottomOrder)]
public sealed class UINewLevelEquipments : UIWindow<UINewLevelEquipmentsComps>
{
    public sealed record Args(EquipmentType Type, int Index, int Level) : WindowArgs<UINewLevelEquipments>;

    const int RarityText = 90000, TitleText = 405001, TypeText = 405005, NextRarityText = 421013;

    const float EmptyHeight = 386, RowHeight = 46, TipsHeight = 32;

    /// <summary>The merge that made the piece is seen first.</summary>
    const double MergeSeconds = 0.4;

    /// <summary>Seconds after which who plays automatically need not be there: the game must not stand still overnight.</summary>
    const double Patience = 8;

    EquipmentType type;
    int index, level;
    double shownFor;
    bool isThere;

    protected override void OnCreate() => Comps.mBtnUse.onClick = Use;

    protected override void OnRefresh()
    {
        (type, index, level) = Given<Args>()!;
        shownFor = 0;
        Fill();
        Comps.mDAnimPanel.OnStepComplete = null;
        Comps.mDAnimPanel.Rewind();
        isThere = false;
        Tween.DelayedCall(MergeSeconds, Appear).SetId(this);
    }

    void Appear()
    {
        isThere = true;
        Comps.mDAnimPanel.Restart();
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
    }

    protected override void OnClose() => Tween.Kill(this);

    protected override void OnUpdate()
    {
        if (shownFor >= Patience || !DataMgr.Inst.IsAutoCombine()) return;
        shownFor += Time.DeltaTime;
        if (shownFor >= Patience) Use();
    }

    void Fill()
    {
        var pieces = TableMgr.Tables.TbEquipment;
        if (pieces.Get(type, level) is not { } piece) return;
        var wornLevel = DataMgr.Inst.GetUsingEquipmentLevel(type);
        var worn = pieces.Get(type, wornLevel);

        Comps.mTmpTitle.Value = L10nHelper.Text(TitleText + (int)type);
        Comps.mImgLight.Color = UIMainCombine.RarityColor(piece.Rarity);
        Show(piece, Comps.mImgRarity, Comps.mImgIcon, Comps.mTmpRarity, Comps.mTmpName, Comps.mTmpLevel);
        Comps.mTransOldEquip.SetActive(worn is not null);
        Comps.mTransArrow.SetActive(worn is not null);
        Comps.mTransNewEquip.AnchoredPosition = Comps.mTransNewEquip.AnchoredPosition with { X = worn is null ? 20 : 88 };
        if (worn is not null) Show(worn, Comps.mImgOldRarity, Comps.mImgOldIcon, Comps.mTmpOldRarity, Comps.mTmpOldName, Comps.mTmpOldLevel);

        var next = GetNextRarityCfg(piece);
        Comps.mTmpNextRarityTips.Node.SetActive(next is not null);
        if (next is not null)
            Comps.mTmpNextRarityTips.Value = L10nHelper.Text(NextRarityText, next.Level - level, next.Rarity.GetLanguage(), type.GetLanguage());

        Comps.mImgLight.Node.SetActive(wornLevel < level);
        // Off and on: its own animation begins anew.
        Comps.mTranspiaodai.SetActive(false);
        Comps.mTranspiaodai.SetActive(wornLevel < level);

        var shown = 0;
        var rows = Comps.mNewEquipmentInfoStatsCompsStatsList;
        foreach (var stat in piece.Stats)
            if (!stat.Value.IsZero && shown < rows.Count) rows[shown++].Show(stat.Type, worn?.Stats.Find(s => s.Type == stat.Type)?.Value ?? 0, stat.Value);
        for (var i = shown; i < rows.Count; i++) rows[i].Root.SetActive(false);
        Comps.mDAnimPanel.Node.Height = EmptyHeight + shown * RowHeight + (next is null ? 0 : TipsHeight);
    }

    static void Show(CfgEquipment piece, Image rarity, Image icon, Text rarityName, Text name, Text levelText)
    {
        SpriteLoadHelper.LoadRarityBg(rarity, piece.Rarity);
        SpriteLoadHelper.LoadSprite(icon, piece.GetIconPath());
        rarityName.Value = piece.Rarity.GetLanguage();
        rarityName.Color = Constants.RarityInks[(int)piece.Rarity - 1];
        name.Value = L10nHelper.Text(piece.Name);
        levelText.Value = Amounts.Level(piece.Level);
    }

    /// <summary>The first piece of a higher rarity; none above the highest.</summary>
    static CfgEquipment? GetNextRarityCfg(CfgEquipment piece)
    {
        var pieces = TableMgr.Tables.TbEquipment;
        for (var next = piece.Level + 1; pieces.Get(piece.Type, next) is { } row; next++)
            if (row.Rarity > piece.Rarity) return row;
        return null;
    }

    void Use()
    {
        if (!isThere || Comps.mDAnimPanel.IsPlaying) return;
        var (wornType, cell, wornLevel) = (type, index, level);
        // By the time it has arrived, the board may have moved it, and the leader may wear a better one.
        void Equip()
        {
            var now = DataMgr.Inst.FindPiece(wornType, wornLevel, cell);
            if (now >= 0 && DataMgr.Inst.GetCombineCells(wornType)[now] > DataMgr.Inst.GetUsingEquipmentLevel(wornType)) TryAutoUsingEquipment.SendEventMessage(wornType, now);
        }
        // The piece flies to the leader, who then wears it.
        if (UniWindowHelper.HasWindow<UIFloat>())
        {
            var from = Comps.mImgIcon.Node.WorldPosition;
            FloatEquipmentEvent.SendEventMessage(type, level, new(from, 0), Equip);
        }
        else Equip();
        Comps.mDAnimPanel.OnStepComplete = Close;
        Comps.mDAnimPanel.PlayBackwards();
    }

}

public sealed partial class NewEquipmentInfoStatsComps : IGrowthRow;
