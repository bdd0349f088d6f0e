using Halvost.Tests.Home;

namespace Halvost.Tests.UI;

public sealed class PopupTests
{
    /// <summary>But not by the second half of a double click, and not where the cross gives something up.</summary>
    [Fact]
    public void AClickBesideAPopupClosesIt()
    {
        using var table = new BoardTable();
        Open(typeof(UIChapterGift));
        Beside();
        Assert.True(UniWindowHelper.HasWindow<UIChapterGift>());
        table.Field.Step(30);
        Beside();
        Assert.False(UniWindowHelper.HasWindow<UIChapterGift>());
        Open(new UIContinueBoss.Args(true, 5));
        table.Field.Step(30);
        Beside();
        Assert.True(UniWindowHelper.HasWindow<UIContinueBoss>());

        void Open(WindowArgs window)
        {
            UniWindowHelper.OpenWindowAsync(window);
            table.Field.Until(() => WindowManager.Get(window.Window) is { IsCreated: true });
        }

        void Beside()
        {
            Input.Press(new(5, 5));
            Input.Release(new(5, 5));
            table.Field.Step(20);
        }
    }
}
