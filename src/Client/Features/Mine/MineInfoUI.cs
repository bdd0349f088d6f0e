using Halvost.Engine;

namespace Halvost.UI;

/// <summary>The mine's rules, on two pages.</summary>
sealed class MineInfoUI
{
    const int FirstText = 5014003;

    static readonly string[] pictures = ["icon/pickaxe", "icon/drill", "icon/bomb", "mine/wheel", "icon/clock", "icon/ore-cube"];

    readonly UIMineGameComps comps;

    public MineInfoUI(UIMineGameComps comps)
    {
        this.comps = comps;
        comps.mBtnPage1.onClick = () => Turn(isFirst: false);
        comps.mBtnPage2.onClick = Hide;
        var rules = comps.mMineRuleCompsPage1.Concat(comps.mMineRuleCompsPage2).ToList();
        for (var i = 0; i < rules.Count; i++)
        {
            SpriteLoadHelper.LoadSprite(rules[i].mImgPicture, pictures[i]);
            rules[i].mTmpWords.Value = L10nHelper.GetLanguage(FirstText + i) ?? "";
        }
    }

    public void Show()
    {
        comps.mTransInfo.SetActive(true);
        Turn(isFirst: true);
    }

    public void Hide() => comps.mTransInfo.SetActive(false);

    void Turn(bool isFirst)
    {
        comps.mTransnode1.SetActive(isFirst);
        comps.mTransnode2.SetActive(!isFirst);
    }
}
