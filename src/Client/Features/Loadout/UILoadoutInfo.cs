using Cfg.Strategy;

namespace Halvost.UI;

/// <summary>What the cards of a skill and of a pet have in common.</summary>
public interface ILoadoutInfoComps
{
    Node mRectContent { get; }
    Text mTmpTitle { get; }
    Image mImgRarityBg { get; }
    Image mImgIcon { get; }
    Image mImgLock { get; }
    Text mTmpRarityTips { get; }
    Text mTmpLevel { get; }
    Text mTmpNum { get; }
    Node mRectUpdBar { get; }
    Image mImgTag { get; }
    Text mTmpTagName { get; }
    Node mTransTagNum { get; }
    Text mTmpTagNum { get; }
    Text mTmpEffect { get; }
    List<StrategyEffComps> mStrategyEffCompsStrategyEffList { get; }
    List<OwnPropsComps> mOwnPropsCompsPropsList { get; }
    UIButtonSuper mBtnSwitchSet { get; }
    LocalizedText mL10nSwitchSet { get; }
    Node mTransGraySwtichSet { get; }
    UIButtonSuper mBtnEnhance { get; }
    Node mTransGrayEnhance { get; }
    UIButtonSuper mBtnLeft { get; }
    UIButtonSuper mBtnRight { get; }
}

/// <param name="OnlyShow">Without its buttons, as for what somebody else uses.</param>
public abstract record MemberArgs(Type Window, IMember Member, bool OnlyShow) : WindowArgs(Window);

/// <summary>All about one skill or pet.</summary>
public abstract class UILoadoutInfo<T> : UIPopup<T> where T : class, IHolder<T>, ILoadoutInfoComps
{
    const int OwnedText = 420007, EquipText = 421001, RemoveText = 421003;

    /// <summary>With all tiers and the buttons.</summary>
    const float FullHeight = 1000, TierHeight = 61, ButtonsHeight = 100;

    static readonly Vector2 updBarSize = new(330, 36);

    IMember member = null!;

    protected bool OnlyShow { get; private set; }
    protected abstract Loadout Loadout { get; }

    /// <summary>What this kind alone has.</summary>
    protected abstract void DrawOwn(IMember member, int level);

    /// <summary>Asks the page to put it in or take it out.</summary>
    protected abstract void Switch(int id);

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnLeft.onClick = () => Turn(-1);
        Comps.mBtnRight.onClick = () => Turn(1);
        Comps.mBtnSwitchSet.onClick = OnSwitch;
        Comps.mBtnEnhance.onClick = () => Enhance().Forget();
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        (_, member, OnlyShow) = Given<MemberArgs>()!;
        foreach (var button in (ReadOnlySpan<UIButtonSuper>)[Comps.mBtnLeft, Comps.mBtnRight, Comps.mBtnSwitchSet, Comps.mBtnEnhance]) button.Node.SetActive(!OnlyShow);
        Draw();
    }

    protected void Draw()
    {
        var (isOwned, level) = (Loadout.IsOwned(member.Id), Loadout.LevelOf(member.Id));
        Comps.mImgLock.Node.SetActive(!isOwned);
        SpriteLoadHelper.LoadRarityBg(Comps.mImgRarityBg, member.Rarity);
        SpriteLoadHelper.LoadSprite(Comps.mImgIcon, member.IconPath);
        Comps.mTmpTitle.Value = L10nHelper.Text(member.Name);
        Comps.mTmpRarityTips.Value = member.Rarity.GetLanguage();
        Comps.mTmpRarityTips.Color = Constants.RarityInks[(int)member.Rarity - 1];
        Comps.mTmpLevel.Value = Amounts.Level(level);

        var (copies, need) = Loadout.NextLevel(member.Id);
        Comps.mTmpNum.Value = need > 0 ? $"{copies}/{need}" : L10nHelper.Text(TextId.TopLevel);
        Comps.mRectUpdBar.SizeDelta = updBarSize with { X = need > 0 ? Math.Clamp((float)copies / need, 0, 1) * updBarSize.X : updBarSize.X };
        Comps.mRectUpdBar.SetActive(need <= 0 || copies > 0);

        Comps.mTmpEffect.Value = L10nHelper.Text(OwnedText, BigIntegerFormatter.AAFormatPercent(Loadout.OwnedEffect(member.Id)) + "%");
        Comps.mTransGraySwtichSet.SetActive(!isOwned);
        Comps.mL10nSwitchSet.Id = Loadout.IsUsing(member.Id) ? RemoveText : EquipText;
        Comps.mTransGrayEnhance.SetActive(!Loadout.CanUpgrade(member.Id));
        DrawOwn(member, level);
        DrawFamily(Loadout.FamilyOf(member));
    }

    void DrawFamily(IFamily? family)
    {
        var points = family is null ? 0 : Loadout.UsedFamilies.FirstOrDefault(used => used.Family.Id == family.Id).Points;
        Comps.mImgTag.Node.SetActive(family is not null);
        Comps.mTmpTagName.Value = family is null ? "" : L10nHelper.Text(family.Name);
        Comps.mTransTagNum.SetActive(member.Points > 1);
        Comps.mTmpTagNum.Value = $"x{member.Points}";
        if (family is not null) SpriteLoadHelper.LoadSprite(Comps.mImgTag, family.IconPath);
        var (lines, cells) = (Comps.mStrategyEffCompsStrategyEffList, Comps.mOwnPropsCompsPropsList);
        var tiers = Math.Min(family?.Effects.Count ?? 0, lines.Count);
        Comps.mRectContent.Height = FullHeight - TierHeight * (lines.Count - tiers) - (OnlyShow ? ButtonsHeight : 0);
        for (var i = 0; i < lines.Count; i++)
        {
            lines[i].Root.SetActive(i < tiers);
            if (i >= tiers) continue;
            lines[i].mTmpNum.Value = $"x{i + 1}";
            SpriteLoadHelper.LoadSprite(lines[i].mImgIcon, family!.IconPath);
            lines[i].mTmpDesc.Value = SkillStrategyComps.TierText(i + 1, family, addFront: false);
            lines[i].mTransActive.SetActive(i < points);
            lines[i].mTmpDesc.Color = i < points ? Palette.Ink : Palette.Brown;
        }
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Root.SetActive(i < family?.Members.Count);
            if (i >= (family?.Members.Count ?? 0)) continue;
            var other = Loadout.Member(family!.Members[i]);
            SpriteLoadHelper.LoadRarityBg(cells[i].mImgRarity, other.Rarity);
            SpriteLoadHelper.LoadSprite(cells[i].mImgIcon, other.IconPath);
            cells[i].mTransNotOwn.SetActive(!Loadout.IsOwned(other.Id));
            cells[i].mTransNotOwnTips.SetActive(!Loadout.IsOwned(other.Id));
            cells[i].mTransIsUsing.SetActive(Loadout.IsUsing(other.Id));
            cells[i].mBtnRarity.onClick = () => Turn(other);
        }
    }

    void Turn(int by)
    {
        var listed = Loadout.Listed;
        if (listed.Count == 0) return;
        var at = listed.FindIndex(other => other.Id == member.Id);
        // One that is not listed lies before the first.
        Turn(listed[at < 0 && by < 0 ? ^1 : (at + by + listed.Count) % listed.Count]);
    }

    void Turn(IMember to)
    {
        member = to;
        Draw();
    }

    void OnSwitch()
    {
        if (!Loadout.IsOwned(member.Id)) return;
        Close();
        Switch(member.Id);
    }

    async Task Enhance()
    {
        if (!Loadout.CanUpgrade(member.Id)) return;
        await Loadout.Upgrade(member.Id);
        Draw();
    }
}
