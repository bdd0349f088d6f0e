using Cfg.Strategy;

namespace Halvost.UI;

/// <summary>The card of a family of skills or pets. A tap unfolds it.</summary>
public sealed partial class SkillStrategyComps
{
    const float CollapsedHeight = 110;

    public IFamily? Family { get; private set; }

    LayoutElement RootLayoutElement => Root.Get<LayoutElement>()!;

    /// <summary>What a tier gives: its own text, or its stats in words.</summary>
    internal static string TierText(int tier, IFamily family, bool addFront) => tier <= family.EffectDes.Count && family.EffectDes[tier - 1] != 0
        ? (addFront ? $"({tier})" : "") + L10nHelper.GetLanguage(family.EffectDes[tier - 1])
        : DataMgr.Inst.GetSkillStrategyEffectDesc(tier, family.Effects[tier - 1], addFront);

    public void Init(CfgSkillStrategy row) => Init(DataMgr.Inst.Skills, row);
    public void Init(CfgPetStrategy row) => Init(DataMgr.Inst.Pets, row);

    internal void Init(Loadout kind, IFamily family)
    {
        Family = family;
        mOBtnBg.onClick = () =>
        {
            mOBtnBg.Node.Renew();
            Unfold(!mVGroupDesc.Node.ActiveSelf);
        };
        SpriteLoadHelper.LoadSprite(mImgIcon, family.IconPath);
        mTmpName.Value = L10nHelper.Text(family.Name);
        mTmpDesc.Value = L10nHelper.Text(family.Des);
        var (owned, all) = kind.PointsOf(family);
        mTmpNum.Value = $"{owned}/{all}";
        mBtnApply.ShowApply("kit/button-blue", kind.BringsNew(family.Members));
        for (var i = 0; i < mTmpEffDescList.Count; i++)
        {
            mTmpEffDescList[i].Node.SetActive(i < family.Effects.Count);
            if (i < family.Effects.Count) mTmpEffDescList[i].Value = TierText(i + 1, family, addFront: true);
        }
        for (var i = 0; i < mOwnPropsCompsSkillList.Count; i++)
        {
            var cell = mOwnPropsCompsSkillList[i];
            cell.Root.SetActive(i < family.Members.Count);
            if (i >= family.Members.Count) continue;
            var member = kind.Member(family.Members[i]);
            cell.Show(kind.Type, member);
            cell.mTransNotOwn.SetActive(!kind.IsOwned(member.Id));
            cell.mTransIsUsing.SetActive(kind.IsUsing(member.Id));
        }
    }

    /// <summary>Folds the card and forgets what it showed.</summary>
    public void Reset()
    {
        if (Family is null) return;
        Family = null;
        Unfold(false);
    }

    void Unfold(bool isOpen)
    {
        mVGroupDesc.Node.SetActive(isOpen);
        mTransDetailsArrow.LocalScale = new(1, isOpen ? -1 : 1);
        RootLayoutElement.PreferredHeight = isOpen ? Layout.Now(mVGroupDesc.Node).Y : CollapsedHeight;
    }
}
