namespace Halvost.Server;

/// <summary>The game keeps its tutorial here. It always sends both lists whole.</summary>
sealed class GuideDataUpdate : Handler<C2SGuideDataUpdate, S2CGuideDataUpdate>
{
    protected override S2CGuideDataUpdate Answer(Call call, C2SGuideDataUpdate request)
    {
        static IEnumerable<int> Known(IEnumerable<int> ids) => ids.Distinct().Where(TableMgr.Tables.TbGuide.DataMap.ContainsKey);
        var data = new GuideData();
        if (request.GuideData is { } sent)
        {
            data.DoingGuides.Add(Known(sent.DoingGuides));
            data.DoneGuides.Add(Known(sent.DoneGuides));
        }
        call.Player.Data.PlayerData.GuideData = data;
        return new() { GuideData = data.Clone() };
    }
}
