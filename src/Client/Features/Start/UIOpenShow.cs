namespace Halvost.UI;

/// <summary>
/// How it all began, for a new player, in some seconds: a thief in the night, and then the sun and you. Ends by itself
/// or by a tap on "Skip", and tells who opened it.
/// </summary>
[Window(Constants.UITopOrder, fullScreen: true)]
public sealed class UIOpenShow : UIWindow<UIOpenShowComps>
{
    public sealed record Args(Action OnOver) : WindowArgs<UIOpenShow>;

    const int TheftText = 5030001, HopeText = 5030002;
    const double dawn = 3.5, landing = 4.2, end = 6.4;

    protected override void OnCreate() => Comps.mBtnSkip.onClick += Close;

    protected override void OnRefresh()
    {
        var c = Comps;
        var king = c.mTransKing;
        // Above the window, however tall it is.
        c.mTransHero.AnchoredPosition = new(0, Root.Height + 20);
        c.mImgRays.Color = Color.White.WithAlpha(0);
        Run(c.mSpineKing);
        Say(TheftText);
        Tween At(double time, Tween tween) => tween.SetDelay(time).SetId(this);

        // The thief hops in, boasts and is gone.
        At(0, king.DoAnchorPosX(-20, 1.5)).SetEase(Ease.OutCubic);
        Call(1.4, () => c.mSpineKing.SetAnimation(0, "idle", true));
        At(1.5, c.mGroupTalk.DoFade(1, 0.15));
        At(1.5, c.mGroupTalk.Node.DoPunchScale(0.15f, 0.4, 3));
        Call(1.6, () => SounndPlayEvent.SendEventMessage(Cfg.SoundType.MainMatch));
        Call(2.7, () => Run(c.mSpineKing));
        At(2.7, c.mGroupTalk.DoFade(0, 0.15));
        At(2.7, king.DoAnchorPosX(620, 0.9)).SetEase(Ease.InCubic);

        // The sun rises on those who will follow him.
        At(dawn, c.mGroupNight.DoFade(0, 0.8));
        At(dawn, c.mImgRays.DoFade(1, 1.2));
        Call(dawn, () =>
        {
            Say(HopeText);
            Run(c.mSpineMage);
            Run(c.mSpineArcher);
            c.mSpineArcher.FigureScale = new(-1, 1);
        });
        At(dawn, c.mTransMage.DoAnchorPosX(-190, 0.9)).SetEase(Ease.OutCubic);
        At(dawn, c.mTransArcher.DoAnchorPosX(190, 0.9)).SetEase(Ease.OutCubic);
        At(landing - 0.35, c.mTransHero.DoAnchorPosY(330, 0.35)).SetEase(Ease.InQuad);
        Call(landing, () =>
        {
            foreach (var friend in (FigureGraphic[])[c.mSpineMage, c.mSpineArcher]) friend.SetAnimation(0, "idle", true);
            c.mSpineArcher.FigureScale = new(1, 1);
            Effects.Play("dust", c.mTransHero, c.mTransHero.WorldPosition);
            SounndPlayEvent.SendEventMessage(Cfg.SoundType.CharacterUpgrade);
        });
        At(landing, c.mTransHero.DoPunchScale(new System.Numerics.Vector2(0.12f, -0.12f), 0.4, 3));
        Call(landing + 0.7, () => c.mSpineHero.SetAnimation(0, "skill"));
        At(end - 0.35, c.mGroupFlash.DoFade(1, 0.35));
        Call(end, Close);
    }

    void Call(double time, Action action) => Tween.DelayedCall(time, action).SetId(this);

    static void Run(FigureGraphic figure) => figure.SetAnimation(0, "run", true);

    void Say(int text)
    {
        Comps.mTmpLine.Value = L10nHelper.Text(text);
        Comps.mTmpLine.Color = Comps.mTmpLine.Color.WithAlpha(0);
        Comps.mTmpLine.DoFade(1, 0.4).SetId(this);
    }

    protected override void OnClose()
    {
        Tween.Kill(this);
        Given<Args>()?.OnOver?.Invoke();
    }
}
