/*
 * Shows a task's progress as the fill of a ring and lets the whole node pulse while the ring is
 * full. SetProgress sets the fill at once or runs a tween towards it, and both ways end in
 * CheckAnimComplete. That reads the drawn fill and not the task's numbers, so the pulse waits
 * until the ring is seen to be full.
 */
namespace Halvost.UI;

/// <summary>Fills as the main task nears its goal, and beats when it is reached.</summary>
public sealed partial class ItemAssignmentCircleComps
{
    CfgAssignment? _cfgAssignment;
    Tween BarTween;

    public bool IsFilling => BarTween.IsPlaying;

    public void SetProgress(CfgAssignment row, bool isAnim, float curr, float max)
    {
        // While a fill runs, a new row neither empties the ring nor is remembered, so a later call
        // still sees it as new and resets then.
        if (row != _cfgAssignment && !IsFilling)
        {
            mImgGreen.FillAmount = 0;
            _cfgAssignment = row;
        }
        // 30 of 40 fills to 0.75; 50 of 40 stops at 1.
        var (start, target) = (mImgGreen.FillAmount, Math.Min(curr / max, 1));
        if (start >= target || !isAnim)
        {
            BarTween.Kill();
            mImgGreen.FillAmount = target;
            CheckAnimComplete();
        }
        else if (BarTween.IsAlive)
        {
            // A finished tween is kept alive and used again: a running one only gets new ends, a
            // finished one has to be restarted as well.
            var isPlaying = BarTween.IsPlaying;
            BarTween.ChangeValues(start, target);
            if (!isPlaying) BarTween.Restart();
        }
        else BarTween = mImgGreen.DoFillAmount(target, 0.2).SetEase(Ease.Linear).SetKeep().OnComplete(CircleAnimComplete);
    }

    void CircleAnimComplete()
    {
        AssignmentAnimComplete.SendEventMessage();
        CheckAnimComplete();
    }

    void CheckAnimComplete()
    {
        var isFull = mImgGreen.FillAmount >= 1;
        mTransComplete.SetActive(isFull);
        var isBeating = Tween.IsTweening(Root);
        // The pulse has no end of its own. Root as its id lets the next check find it, start no
        // second one, and kill it.
        if (isFull && !isBeating) Root.DoScale(0.93f, 0.7).SetEase(Ease.Linear).SetLoops(-1, true).SetId(Root);
        else if (!isFull && isBeating)
        {
            Tween.Kill(Root);
            Root.LocalScale = new(1);
        }
    }

    public void IsHideIcon() => mImgIcon.Node.SetActive(false);

    public void SetIcon(string path)
    {
        mImgIcon.Node.SetActive(true);
        SpriteLoadHelper.LoadSprite(mImgIcon, path);
    }
}
