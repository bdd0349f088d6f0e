namespace Halvost.UI;

[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIMasteryHelp : UIPopup<UIMasteryHelpComps>;
