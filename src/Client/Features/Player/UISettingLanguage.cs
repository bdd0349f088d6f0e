namespace Halvost.UI;

/// <summary>The languages of the game.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UISettingLanguage : UIPopup<UISettingLanguageComps>
{
    static readonly (int Language, int Name)[] languages = [(L10nHelper.English, 594008), (L10nHelper.ChineseSimplified, 594007), (L10nHelper.Korean, 594010)];

    /// <summary>Of the one that is spoken now, in itself.</summary>
    internal static string Current => L10nHelper.Text(Array.Find(languages, row => row.Language == L10nHelper.Language).Name);

    protected override void OnRefresh()
    {
        base.OnRefresh();
        for (var i = 0; i < languages.Length; i++)
        {
            var (language, name) = languages[i];
            Comps.mTmpLanguageList[i].Value = L10nHelper.Text(name);
            Comps.mTransChosenList[i].SetActive(language == L10nHelper.Language);
            Comps.mBtnLanguageList[i].onClick = () =>
            {
                if (language != L10nHelper.Language) UniWindowHelper.OpenWindowAsync(new UISettingLanguageTip.Args(language));
            };
        }
    }
}

/// <summary>Asks before the language changes, in the old one and in the new one.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UISettingLanguageTip : UIPopup<UISettingLanguageTipComps>
{
    public sealed record Args(int Language) : WindowArgs<UISettingLanguageTip>;

    const int TipText = 595004;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var language = Given<Args>()!.Language;
        Comps.mTmpTip.Value = $"{L10nHelper.GetLanguage(TipText)}\n\n{L10nHelper.GetLanguage(language, TipText)}";
        Comps.mBtnOk.onClick = () =>
        {
            L10nHelper.Language = language;
            GameQuitEvent.Send();
        };
    }
}
