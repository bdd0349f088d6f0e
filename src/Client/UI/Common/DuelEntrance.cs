namespace Halvost.UI;

/// <summary>The kit's <c>DuelEntrance</c>.</summary>
public interface IDuelEntrance
{
    Node mTransroot { get; }
    ArenaMatchCellComps mArenaMatchCellCompsItemPlayL { get; }
    ArenaMatchCellComps mArenaMatchCellCompsItemPlayR { get; }
}

static class DuelEntrance
{
    /// <summary>Until the duel may begin.</summary>
    public const double Seconds = 1;

    public static void Play(this IDuelEntrance entrance)
    {
        entrance.mTransroot.SetActive(false);
        entrance.mTransroot.SetActive(true);
        UniSoundHelper.PlayMoment("ArenaMatch");
    }
}

public sealed partial class ArenaMatchCellComps
{
    static readonly Color own = new(0.2f, 0.4f, 0.82f), rival = new(0.72f, 0.22f, 0.33f);

    /// <summary>A leader as he is dressed, with his place in the league.</summary>
    public void Show(PlayerBaseData player, PlayerBattleData build, int? score, bool isRival)
    {
        var tables = TableMgr.Tables;
        var style = tables.TbLeader.GetOrDefault(build.LeaderId) is { } leader ? tables.TbUnitStyle.Get(leader.UnitStyleId) : null;
        style?.SetSpine(mSpineRole, tables.TbLeaderSkin.GetOrDefault(build.LeaderSkinId)?.SkinName, isRival,
            () => DataMgr.SetSpineEquipments(mSpineRole, type => build.UsingEquipments.GetValueOrDefault((int)type)));
        Show(player, "icon/trophy", $"{score:N0}", isRival);
    }

    /// <summary>Somebody's pet, with its strength.</summary>
    public void Show(PlayerBaseData player, int petId, BigInteger power, bool isRival)
    {
        TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbPet.Get(petId).UnitStyleId).SetSpine(mSpineRole, flipX: isRival);
        Show(player, "icon/power", BigIntegerFormatter.AAFormat(power), isRival);
    }

    void Show(PlayerBaseData player, string icon, string value, bool isRival)
    {
        mImgbg.Color = isRival ? rival : own;
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(player));
        SpriteLoadHelper.LoadSprite(mImgScore, icon);
        mTmpScore.Value = value;
    }
}
