namespace Halvost.Content.Tables;

/// <summary>The dog's guide: a present every four stages, a pack for every two chapters.</summary>
sealed class ChapterGifts : ITableSource
{
    public const int Chapters = 6;

    const int Gifts = 5, StagesPerGift = 4;

    public void AddTo(TableRows rows)
    {
        for (var chapter = 0; chapter < Chapters; chapter++)
        {
            for (var gift = 1; gift <= Gifts; gift++)
            {
                rows.Add(new CfgDogAdvGuide
                {
                    StageId = (chapter * Gifts + gift) * StagesPerGift,
                    StageName = TextIds.GuideReach,
                    Reward = gift switch
                    {
                        1 => Reward.Sure(Ids.Props.Gem, 60 + 40 * chapter),
                        2 => Reward.Sure(Ids.Props.SkillTicket, 11 + 4 * chapter),
                        3 => Reward.Sure(Ids.Props.Crystal, 100 + 60 * chapter),
                        4 => Reward.Sure(Ids.Props.PetTicket, 11 + 4 * chapter),
                        _ => Reward.Sure(Ids.Props.MagicGearTicket, 22 + 4 * chapter),
                    },
                    // Named after the first of its places.
                    ChapterName = TextIds.ChapterName(2 * chapter + 1),
                    ShopId = Ids.Shop.GuidePack(chapter + 1),
                    ShopIdUnlockSystem = SystemUnLockType.DogAdvGuideGift1 + Math.Min(chapter, 3),
                });
            }
        }
    }
}
