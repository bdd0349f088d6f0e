namespace Halvost.UI;

/// <summary>A breakthrough: star, bonus and cap before and after.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UILeaderNewStar : UIWindow<UILeaderNewStarComps>
{
    public sealed record Args(int LeaderId) : WindowArgs<UILeaderNewStar>;

    const int StarsText = 5010034, CapText = 5010035;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnConfirm.Ends(Close);

    protected override void OnRefresh()
    {
        AtClose(UITips.HoldPower());
        var row = TableMgr.Tables.TbLeader.Get(Given<Args>()!.LeaderId);
        var (star, bonus) = (DataMgr.Inst.GetLeaderStar(row.Id), row.StarStats);
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        UniSoundHelper.PlayMoment("HeroJoins");
        SpriteLoadHelper.LoadSprite(Comps.mImgRole, row.IconPath);
        Comps.mTmpLevelName.Value = $"{Amounts.Level(DataMgr.Inst.GetLeaderLevel(row.Id))}  {L10nHelper.GetLanguage(row.Name)}";
        Show(Comps.mLeaderGainCompsStar, StarsText, Number(star - 1), Number(star));
        var stat = TableMgr.Tables.TbStats.Get(bonus.Type);
        SpriteLoadHelper.LoadSprite(Comps.mLeaderGainCompsStats.mImgIcon, stat.Icon);
        Show(Comps.mLeaderGainCompsStats, stat.Name, Bonus(star - 1), Bonus(star));
        SpriteLoadHelper.LoadSprite(Comps.mLeaderGainCompsCap.mImgIcon, "icon/crystal");
        Show(Comps.mLeaderGainCompsCap, CapText, Number(LeaderGrowth.Cap(star - 1)), Number(LeaderGrowth.Cap(star)));

        string Bonus(int stars) => StatsValueFormatter.Format(new() { Type = bonus.Type, Value = stars < 1 ? 0 : bonus.Value.GetValue(stars), IsRatio = bonus.IsRatio });
    }

    static string Number(int number) => number.ToString(CultureInfo.InvariantCulture);

    static void Show(LeaderGainComps line, int name, string old, string now) =>
        (line.mTmpName.Value, line.mTmpOld.Value, line.mTmpNew.Value) = (L10nHelper.Text(name), old, now);
}
