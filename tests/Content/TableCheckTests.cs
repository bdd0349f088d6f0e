using Halvost.Content.Tables;

namespace Halvost.Tests.Content;

public class TableCheckTests
{
    [Fact]
    public void FaultsAreNamedWithFileAndLine()
    {
        var rows = new TableRows()
            .Add(new CfgLocalization { Id = 1, Chinese = "{0}级", English = "Level", Korean = "" })
            .Add(new CfgSkill { Id = 5, Name = 1, Des = 2, EffectBullets = [7, 0, 8] }, new CfgSkill { Id = 5 })
            .Add(new CfgBullet { Id = 7 })
            .Add(new CfgCommon { FirstBuyReward = new() { DropsId = 3 }, ArenaGiftScoreAddition = new() { [4] = 10 } });
        var faults = TableCheck.Run(rows, []);
        Assert.All(faults, fault => Assert.Matches(@"TableCheckTests\.cs:\d+: Cfg\w+ \S*: ", fault));
        Assert.Equal(
            [
                "ArenaGiftScoreAddition names CfgShopItem 4, which does not exist",
                "Des names text 2, which does not exist",
                "DropsId names CfgProps 3, which does not exist",
                "EffectBullets names CfgBullet 8, which does not exist",
                "en has other placeholders than zh",
                "no ko text",
            ],
            faults.Select(f => f.Split(": ", 3)[2]).Where(f => !f.StartsWith("Id is taken by")).Order(StringComparer.Ordinal));
        Assert.Single(faults, f => f.Contains("Id is taken by"));
    }

    [Theory]
    [InlineData("Miner’s Tools {0}", "{0} 서버로 이동할까요?", "en has a curly quotation mark")]
    [InlineData("{0}", "{0} “{0}”", "ko has a curly quotation mark")]
    [InlineData("{0}", "{0}이(가) 부족합니다!", "ko has \"}이\"")]
    [InlineData("{0}", "{0}(으)로 이동", "ko has \"}(으)\"")]
    [InlineData("{0}", "\"{0}\"를 배우기", "ko has \"}\"를\"")]
    [InlineData("The pets' {0}", "{0}의 농장, {0}가지, {0}로마", null)]
    public void TextsReadWellWhateverFillsThem(string english, string korean, string? fault)
    {
        var faults = TableCheck.Run(new TableRows().Add(new CfgLocalization { Id = 1, Chinese = "“{0}”", English = english, Korean = korean }), ["no rows of other tables"]);
        if (fault is null)
            Assert.DoesNotContain(faults, f => f.Contains("CfgLocalization"));
        else
            Assert.Contains(fault, Assert.Single(faults, f => f.Contains("CfgLocalization")));
    }

    [Fact]
    public void TextsAreReadFromCommaSeparatedValues()
    {
        var file = Path.GetTempFileName();
        try
        {
            File.WriteAllText(file, "id,zh,en,ko\n7,\"一,二\",\"say \"\"hi\"\"\",셋\\n넷\n\n8,a,b\nx,a,b,c\n");
            var faults = new List<string>();
            var text = Assert.Single(TextFile.Read(file, "texts.csv", faults));
            Assert.Equal((7, "一,二", "say \"hi\"", "셋\\n넷", 2), (text.Id, text.Chinese, text.English, text.Korean, text.SourceLine));
            Assert.Equal(["texts.csv:4: not four cells", "texts.csv:5: \"x\" is no text id"], faults);
        }
        finally
        {
            File.Delete(file);
        }
    }
}
