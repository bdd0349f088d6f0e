/*
 * Fills one chat row from a message and mirrors its layout for the player's own lines, which are
 * told apart by comparing the writer's uid with the player's.
 */
namespace Halvost.UI;

public sealed partial class ChatCellComps
{
    /// <summary>The player's own lines stand on the right.</summary>
    /// <param name="hasTime">Some time has passed since the line above.</param>
    public void Show(ChatInfo info, bool hasTime)
    {
        // A message without a writer is shown with an empty record, so the calls below need no
        // null checks.
        var writer = info.BaseData ?? new();
        var isOwn = writer.PlayerUid == DataMgr.Inst.Data.UId;
        mTmpTime.Node.SetActive(hasTime);
        mTmpTime.Value = TimeHelper.ConvertFromUnixTimestamp(info.Time).ToString("MM/dd    HH:mm", CultureInfo.InvariantCulture);
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(writer));
        UIHelper.RefreshShowHead(mPlayerHeadCompsHead, writer.HeadId, writer.HeadBoxId);
        UIHelper.RefreshTitle(mImgTitle, writer.TitleId);
        mBtnInfo.onClick = () => UIUserInfo.Open(writer.PlayerUid).Forget();
        mTmpText.OnlySprites = true;
        mTmpText.Value = ChatService.TextOf(info);

        var (side, from) = isOwn ? (Alignment.UpperRight, "kit/talk-right") : (Alignment.UpperLeft, "kit/talk-left");
        (mHGroupLine.Reverse, mHGroupLine.Align, mVGroupColumn.Align, mHGroupNames.Reverse) = (isOwn, side, side, isOwn);
        SpriteLoadHelper.LoadSprite(mImgBubble, from);
        // The tail points at the head.
        mImgBubble.Node.LocalScale = new(isOwn ? -1 : 1, 1);
        // The bubble is flipped by -1 for own lines, and its text with it; a second -1 turns the
        // words back so that they read normally.
        mTmpText.Node.LocalScale = new(isOwn ? -1 : 1, 1);
    }
}
