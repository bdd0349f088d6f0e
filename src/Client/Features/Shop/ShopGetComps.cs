namespace Halvost.UI;

/// <summary>One kind of summons in the shop: its level, and a glimpse of what that level can bring.</summary>
public sealed partial class ShopGetComps
{
    const int NewLevelText = 514002, NewRarityText = 514003;

    /// <summary>The experience that the panel shows; the player's may be ahead of it.</summary>
    public int ShownExp { get; private set; }

    public void SetLvExp(PropsType kind, int exp)
    {
        Settle();
        ShownExp = exp;
        var isTop = TableMgr.Tables.TbShopSummon.GetExpAndLv(exp, out var level, out var current, out var most);
        mTmpLv.Value = Amounts.Level(level);
        mTmpExp.Value = isTop ? L10nHelper.Text(TextId.TopLevel) : $"{current:N0}/{most:N0}";
        mSliderExp.Value = isTop ? 1 : (float)current / most;
        SetStyle(kind, level);
    }

    /// <summary>Lets the bar grow to the new experience; a new level is announced.</summary>
    public void ExpAnim(PropsType kind, int exp)
    {
        var rows = TableMgr.Tables.TbShopSummon;
        var wasTop = rows.GetExpAndLv(ShownExp, out var oldLevel, out var from, out var oldMost);
        rows.GetExpAndLv(exp, out var level, out var current, out _);
        if (wasTop || exp == ShownExp)
        {
            SetLvExp(kind, exp);
            return;
        }
        Settle();
        ShownExp = exp;
        var to = level > oldLevel ? oldMost : current;
        Tween.To(() => from, value => mTmpExp.Value = $"{from = value:N0}/{oldMost:N0}", to, 0.3).SetId(this);
        mSliderExp.DoValue((float)to / oldMost, 0.3).SetId(this).OnComplete(() =>
        {
            if (level > oldLevel) UpGradle(oldLevel, level, () => SetLvExp(kind, exp));
            else SetLvExp(kind, exp);
        });
    }

    /// <summary>Ends what moves.</summary>
    public void Settle()
    {
        Tween.Kill(this);
        mTransLvTip.SetActive(false);
    }

    void UpGradle(int oldLevel, int newLevel, Action complete)
    {
        mTmpOldLv.Value = L10nHelper.Text(NewLevelText, oldLevel);
        mTmpNewLv.Value = L10nHelper.Text(NewLevelText, newLevel);
        var best = Row(newLevel).SummonPossibilities.TakeWhile(p => p.Possibility > 0).LastOrDefault()?.Rarity ?? RarityType.Common;
        mTmpLvTip.Value = L10nHelper.Text(NewRarityText, best.GetLanguage());
        mTmpLvTip.Color = Constants.RarityColors[(int)best - 1];
        mTransLvTip.SetActive(true);
        mTransLvTip.LocalScale = new(1, 0);
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward);
        Effects.Play("level-up", Root);
        Sequence.Create().Append(mTransLvTip.DoScaleY(1, 0.25).SetEase(Ease.OutBack)).AppendInterval(2).Append(mTransLvTip.DoScaleY(0, 0.15)).SetId(this).OnComplete(complete);
    }

    static CfgShopSummon Row(int level) => TableMgr.Tables.TbShopSummon.DataList.First(row => row.Level == level);

    void SetStyle(PropsType kind, int level)
    {
        var row = Row(level);
        if (row.RarityLight.Length > 0) mImgLight.Color = Color.Parse(row.RarityLight);
        var items = kind switch
        {
            PropsType.Skill => row.ShowSkillProp,
            PropsType.Pet => Some(row.ShowPetProp, 4),
            _ => [.. Some(row.ShowWeaponProp, 2), .. Some(row.ShowArmorProp, 2)],
        };
        for (var i = 0; i < mImgFrame.Count; i++)
        {
            mImgFrame[i].Node.SetActive(i < items.Count);
            if (i >= items.Count) continue;
            var item = TableMgr.Tables.TbProps.Get(items[i]);
            SpriteLoadHelper.LoadRarityBg(mImgFrame[i], item.Rarity);
            SpriteLoadHelper.LoadSprite(mImgIcon[i], item.Icon);
            mBtnFrame[i].Tells(item.Id);
        }
    }

    /// <summary>Other ones each time.</summary>
    static List<int> Some(List<int> items, int count)
    {
        var left = items.ToArray();
        Random.Shared.Shuffle(left);
        return [.. left.Take(count)];
    }
}
