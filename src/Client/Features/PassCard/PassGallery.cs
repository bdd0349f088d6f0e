/*
 * Stages the pass windows for the gallery with a made-up player. Each entry goes through Open,
 * which enters that player with chosen crystals, claimed levels and tasks, sets up an answer to
 * quest claims, and then opens the pass window. Entries then stop there, tap through the window,
 * or open an offer or preview on top. The login must be prepared before any window opens, because
 * the windows read their state from it.
 */
namespace Halvost.UI;

/// <summary>The pass of the season.</summary>
static class PassGallery
{
    /// <summary>
    /// The short form for a player without the hero; loose numbers after hasPass are the levels
    /// already claimed.
    /// </summary>
    static Task<UIPassCard> Open(int crystals, bool hasPass, params int[] taken) => Open(crystals, hasPass, hasHero: false, taken);

    static async Task<UIPassCard> Open(int crystals, bool hasPass, bool hasHero, int[] taken)
    {
        GalleryPlayer.Enter(login =>
        {
            // Puts the hero among the player's roles at level 1, so that the offers meet someone
            // who owns him already.
            if (hasHero) login.RoleData.RolesDetail[PassOffers.Hero] = new() { Id = PassOffers.Hero, Level = 1 };
            var now = (int)TimeHelper.GetTimeStamp();
            GalleryPlayer.SetProp(login, PropsType.DragonCrystal, crystals);
            if (hasPass) GalleryPlayer.SetProp(login, PropsType.PremiumPass, 1);
            // The same levels count as claimed on both tracks with a pass; without one the paid
            // list stays empty.
            var data = login.PassCardData = new() { EndTime = now + 20 * 86400 + 5000, NoneRewardIds = { taken }, IapRewardIds = { hasPass ? taken : [] } };
            // Gives a mix of states: task 1 is already claimed, ids 2, 6, 10 and so on stand at a
            // third of their need (3 of 9), and the rest are complete. Weekly tasks end 4 days
            // after the start of today, others after 1.
            foreach (var task in TableMgr.Tables.TbPassCardQuest.DataList)
                data.Quest[task.Id] = new()
                {
                    EndTime = (int)(GameCalendar.DayStart(now) + (task.TaskLimitType == TaskLimitType.Week ? 4 : 1) * GameCalendar.Day), IsReceive = task.Id == 1,
                    Assignments = task.Id % 4 == 2 ? task.NumRequire / 3 : task.NumRequire,
                };
        });
        // Answers with the full quest map, because PassCardService empties its own before adding
        // the reply. The change is made on a clone, so the player's state stays as it was until
        // the reply is handled.
        GalleryPlayer.Answer<C2SReceivePassCardQuest>(request =>
        {
            var quests = PassCardService.Inst.Data.Quest.Clone();
            quests[request.Id].IsReceive = true;
            var reward = TableMgr.Tables.TbPassCardQuest.Get(request.Id).Reward;
            return new S2CReceivePassCardQuest { Quest = { quests }, DropDatas = { new DeltaProps { Id = reward.Id, Num = $"{reward.Num}" } } };
        });
        await UniWindowHelper.OpenWindowAsync<UIFloat>();
        await UniWindowHelper.OpenWindowAsync<UIPassCard>();
        return UniWindowHelper.GetWindow<UIPassCard>()!;
    }

    [GalleryEntry("pass", Seconds = 0.8)]
    static Task New(GalleryStage stage) => Open(250, false, 1);

    [GalleryEntry("pass-owned", Seconds = 0.8)]
    static Task Owned(GalleryStage stage) => Open(1250, true, 1, 2, 3, 4, 5, 6, 7, 8);

    /// <summary>All levels are claimed, and the first chest was opened.</summary>
    [GalleryEntry("pass-end", Seconds = 0.8)]
    static Task End(GalleryStage stage) => Open(3020, true, [.. Enumerable.Range(1, 30)]);

    [GalleryEntry("pass-tasks", Seconds = 0.8)]
    static async Task Tasks(GalleryStage stage)
    {
        var pass = await Open(250, false, 1);
        await Engine.Tasks.Delay(0.2);
        // Index 1 is the task tab of UIPassCard.
        await GalleryFinger.Tap(pass.Comps.mBtnTab[1].Node);
    }

    /// <summary>Crystals fly from a task to the bar, which rises over a level.</summary>
    [GalleryEntry("film-pass", Seconds = 0.3)]
    static async Task Film(GalleryStage stage)
    {
        var pass = await Open(280, false, 1);
        await Engine.Tasks.Delay(0.2);
        await GalleryFinger.Tap(pass.Comps.mBtnTab[1].Node);
        await Engine.Tasks.Delay(0.3);
        // Claim sits in the task cells, so the tab has to be switched before this tap.
        await GalleryFinger.Tap(pass.Root.FindDeep("Claim")!);
    }

    [GalleryEntry("pass-offers", Seconds = 0.8)]
    static async Task Offers(GalleryStage stage)
    {
        await Open(250, false, 1);
        await UniWindowHelper.OpenWindowAsync<UIPassCardDetail>();
    }

    /// <summary>To who has had a pass before.</summary>
    [GalleryEntry("pass-offers-again", Seconds = 0.8)]
    static async Task OffersAgain(GalleryStage stage)
    {
        // Passing the levels as a list, with hasHero named, picks the longer Open.
        await Open(250, false, hasHero: true, [1]);
        await UniWindowHelper.OpenWindowAsync<UIPassCardDetail>();
    }

    [GalleryEntry("pass-hero", Seconds = 1.2)]
    static async Task Hero(GalleryStage stage)
    {
        await Open(250, false, 1);
        await UniWindowHelper.OpenWindowAsync(new UIPassCardPreview.Args(PassOffers.Hero));
    }
}
