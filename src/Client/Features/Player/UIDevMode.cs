namespace Halvost.UI;

/// <summary>Looks at the scenes of battles, standing or in motion.</summary>
[Window(Constants.UIBottomOrder)]
public sealed class UIDevMode : UIWindow<UIDevModeComps>
{
    // Hundredths of a scene unit a second.
    const double Speed = 300;

    double mainPos;

    static IBattleSceneHelper Scene => BattleMgr.Inst.ServiceMgr.GetService<IBattleSceneHelper>();

    protected override void OnCreate()
    {
        var scenes = TableMgr.Tables.TbScene.DataList;
        Comps.mTmpDdScene.Options = [.. scenes.Select(scene => scene.Id.ToString(CultureInfo.InvariantCulture))];
        Comps.mTmpDdScene.onValueChanged = i => Scene.Init(scenes[i]);
    }

    protected override void OnUpdate()
    {
        if (!Comps.mTglScroll.IsOn) return;
        mainPos += Time.DeltaTime * Speed;
        BattleCameraMgr.Inst.UpdateCameraPos((long)mainPos, Time.DeltaTime);
        Scene.UpdateSceneByPos(BattleCameraMgr.Inst.PosX, false);
    }
}
