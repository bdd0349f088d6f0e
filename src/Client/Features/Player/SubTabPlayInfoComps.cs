namespace Halvost.UI;

/// <summary>
/// The card of a player, oneself or another, with four pages of what he fights with. It shows a record and nothing of the
/// viewer but his server.
/// </summary>
public sealed partial class SubTabPlayInfoComps : IFamilyBubble
{
    const int RegionText = 594022, ServerText = 594023;

    TabGroup? tabs;


    public void Refresh(S2CGetPlayerInfo record)
    {
        tabs ??= new(mBtnTabList, ClickPage);
        var card = record.BaseData ?? new();
        UIHelper.RefreshShowHead(mPlayerHeadCompsHead, card.HeadId, card.HeadBoxId);
        RefreshNickName(record);
        mTmpUid.Value = $"ID:{card.PlayerUid}";
        UIHelper.RefreshTitle(mImgTitle, card.TitleId);
        RefreshLeader(record, card.LeaderId);
        mTmpPower.Value = BigIntegerFormatter.AAFormat(BigIntegerFormatter.ParseAAFormat2BInt(card.Power));
        mTmpRegion.Node.SetActive(card.Region.Length > 0);
        mTmpRegion.Value = L10nHelper.Text(RegionText, card.Region);
        mTmpServer.Value = L10nHelper.Text(ServerText, UserService.Inst.PlayerData.ServerData.ServerId);
        RefreshStats(record);
        RefreshSystemEquips(record);
        RefreshSystemRunes(record);
        tabs.Select(0);
    }

    public void RefreshNickName(S2CGetPlayerInfo record) => mTmpName.Value = UIHelper.GetShowName(record.BaseData ?? new());

    void RefreshLeader(S2CGetPlayerInfo record, int leader)
    {
        var style = TableMgr.Tables.TbLeader.GetOrDefault(leader) is { } row ? TableMgr.Tables.TbUnitStyle.GetOrDefault(row.UnitStyleId) : null;
        mSpineLeader.Node.SetActive(style is not null);
        style?.SetSpine(mSpineLeader, onLoaded: () => DataMgr.SetSpineEquipments(mSpineLeader, type => record.UsingEquipments.GetValueOrDefault((int)type)));
    }

    public void ClickPage(int index)
    {
        tabs?.Show(index);
        for (var i = 0; i < mTransPageList.Count; i++) mTransPageList[i].SetActive(i == index);
    }

    // ---- equipment ----

    public static bool IsEquipmentEnhancePosLocked(EquipmentType type, int pos, int level) => level < TableMgr.Tables.TbEquipmentEnhance.Get(type).UnlockLevels[pos];

    void RefreshSystemRunes(S2CGetPlayerInfo record)
    {
        mTransStrategyInfoPanel.SetActive(false);
        var isClosed = SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.EquipmentEnhance);
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            if ((int)type >= mEquipRuneLineCompsEquipList.Count) continue;
            var (line, level) = (mEquipRuneLineCompsEquipList[(int)type], record.UsingEquipments.GetValueOrDefault((int)type));
            var piece = level > 0 ? TableMgr.Tables.TbEquipment.Get(type, level) : null;
            line.mImgEquip.Node.SetActive(piece is not null);
            line.mTmpLevel.Value = piece is null ? "" : level.ToString(CultureInfo.InvariantCulture);
            if (piece is null) SpriteLoadHelper.LoadSprite(line.mImgRarity, "kit/cell-plain");
            else
            {
                SpriteLoadHelper.LoadRarityBg(line.mImgRarity, piece.Rarity);
                SpriteLoadHelper.LoadSprite(line.mImgEquip, piece.GetIconPath());
            }
            var levels = record.EquipmentEnhanceData?.TypeEnhanceData.GetValueOrDefault((int)type)?.Levels;
            for (var pos = 0; pos < line.mEquipRuneCeilCompsCeilList.Count; pos++)
            {
                var isLocked = piece is null || isClosed || IsEquipmentEnhancePosLocked(type, pos, level);
                line.mEquipRuneCeilCompsCeilList[pos].Show(type, pos, isLocked, !isLocked && pos < levels?.Count ? levels[pos] : 0);
            }
        }
    }
}

public sealed partial class EquipRuneCeilComps
{
    public void Show(EquipmentType type, int pos, bool isLocked, int level)
    {
        mTransLock.SetActive(isLocked);
        mImgIcon.Node.SetActive(level > 0);
        mTmpLevel.Value = level > 0 ? Amounts.Level(level) : "";
        if (level > 0) SpriteLoadHelper.LoadSprite(mImgIcon, TableMgr.Tables.TbEquipmentEnhance.Get(type).Icons[pos]);
    }
}
