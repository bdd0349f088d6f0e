namespace Halvost.UI;

/// <summary>Shows what upgrading everything of a kind (weapons, armours, skills or pets) has raised.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPropUpGradle : UIWindow<UIPropUpGradleComps>
{
    /// <param name="Levels">By id.</param>
    public sealed record Args(PropsType Kind, Dictionary<int, (int Old, int New)> Levels) : WindowArgs<UIPropUpGradle>;

    const int BonusText = 420015;

    CancellationTokenSource? reveal;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnClose.Ends(Close);

    protected override void OnRefresh()
    {
        AtClose(UITips.HoldPower());
        var (kind, levels) = Given<Args>()!;
        reveal?.Cancel();
        reveal = new();
        Comps.mBtnClose.Node.SetActive(false);
        Comps.mTranspiaodai.SetActive(false);
        RefreshOwnedEffectsTips(kind);
        UniWindowHelper.PlayWindowAnim(true, Comps.mTransroot, () => Comps.mTranspiaodai.SetActive(true));
        Reveal(kind, levels, reveal.Token).Forget();
    }

    protected override void OnClose()
    {
        reveal?.Cancel();
        reveal = null;
        Comps.mTranspiaodai.SetActive(false);
    }

    async Task Reveal(PropsType kind, Dictionary<int, (int Old, int New)> levels, CancellationToken closed)
    {
        var (cells, risen) = (Comps.mPropUpGradleCompsItemList, levels.OrderBy(level => level.Key).ToArray());
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Root.SetActive(i < risen.Length);
            Tween.Kill(cells[i].mTransroot);
            cells[i].mTransroot.LocalScale = default;
            if (i >= risen.Length) continue;
            var (icon, rarity) = LookOf(kind, risen[i].Key);
            SpriteLoadHelper.LoadSprite(cells[i].mImgIcon, icon);
            SpriteLoadHelper.LoadRarityBg(cells[i].mImgRarity, rarity);
            cells[i].mTmpOrgLevel.Value = risen[i].Value.Old.ToString(CultureInfo.InvariantCulture);
            cells[i].mTmpNewLevel.Value = risen[i].Value.New.ToString(CultureInfo.InvariantCulture);
        }
        var half = Layout.Now(Comps.mVGroupPlate.Node).Y / 2;
        Comps.mTranspiaodai.AnchoredPosition = new(0, half + 8);
        Comps.mBtnClose.Node.AnchoredPosition = new(0, -half - 14);
        for (var i = 0; i < Math.Min(cells.Count, risen.Length); i++)
        {
            cells[i].mTransroot.DoScale(1, 0.1).SetEase(Ease.Linear).SetDelay(i * 0.023);
            await Tasks.Delay(0.03, closed);
        }
        Comps.mBtnClose.Node.SetActive(true);
    }

    static (string Icon, RarityType Rarity) LookOf(PropsType kind, int id)
    {
        var tables = TableMgr.Tables;
        switch (kind)
        {
            case PropsType.Weapon: return (tables.TbWeapon.Get(id).IconPath, tables.TbWeapon.Get(id).Rarity);
            case PropsType.Armor: return (tables.TbArmor.Get(id).IconPath, tables.TbArmor.Get(id).Rarity);
            case PropsType.Skill: return (tables.TbSkill.Get(id).IconPath, tables.TbSkill.Get(id).Rarity);
            default: return (tables.TbPet.Get(id).IconPath, tables.TbPet.Get(id).Rarity);
        }
    }

    void RefreshOwnedEffectsTips(PropsType kind)
    {
        var (source, stats) = kind switch
        {
            PropsType.Weapon => (StatsSystem.MagicWeapons, new[] { StatsType.ATK }),
            PropsType.Armor => (StatsSystem.MagicArmors, [StatsType.HP]),
            PropsType.Skill => (StatsSystem.Skills, [StatsType.ATK, StatsType.HP]),
            _ => (StatsSystem.Pets, [StatsType.ATK, StatsType.HP]),
        };
        var words = Enumerable.Repeat((object)"", 6).ToArray();
        for (var i = 0; i < stats.Length; i++)
        {
            var now = DataMgr.Inst.GetStatsSystemEffects(source).Get(stats[i], isRatio: true);
            var before = DataMgr.Inst.GetStatsSystemEffectsOld(source).Get(stats[i], isRatio: true);
            (words[i * 3], words[i * 3 + 1]) = (L10nHelper.Text(TableMgr.Tables.TbStats.Get(stats[i]).Name), Percent(now));
            words[i * 3 + 2] = $"<color=#b9f27a>({Percent(now - before)})</color>";
        }
        Comps.mTmpOwnedEffectsTips.Value = L10nHelper.Text(BonusText, words).TrimEnd();
        for (var i = 0; i < Comps.mTransUpArrowList.Count; i++) Comps.mTransUpArrowList[i].SetActive(i < stats.Length);
    }

    static string Percent(BigInteger value) => $"+{BigIntegerFormatter.AAFormatPercent(value)}%";
}
