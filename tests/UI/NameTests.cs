namespace Halvost.Tests.UI;

public class NameTests
{
    [Fact]
    public void WhatFliesFindsItsPlaceInOtherWindows()
    {
        GameEngine.Reset();
        UITemplates.Register();
        var sheet = new Node("sheet") { SizeDelta = new(720, 1280) };
        var lost = new List<string>();
        foreach (var destination in Enum.GetValues<UIFloat.DestinationType>())
            if (UIFloat.ElementOf(destination) is var (window, element) && Templates.Create(window.Name, sheet).FindDeep(element) is null)
                lost.Add($"{destination}: {window.Name} has no element {element}");
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }
}
