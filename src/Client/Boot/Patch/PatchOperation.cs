using static Halvost.Boot.UserEventDefine;

namespace Halvost.Boot;

/// <summary>Brings the content up to date and hands over to the game. Runs once a start.</summary>
public sealed class PatchOperation : Component, IUpdated
{
    enum ESteps { None, Update, Done }

    readonly EventGroup _eventGroup = new();
    readonly StateMachine _machine;
    ESteps _steps;

    public PatchOperation(string appVersionFileName, string appVersion, string packageName, PlayMode playMode)
    {
        _machine = new(this);
        On<UserTryCheckAppVersion, FsmCheckAppVersion>();
        On<UserTryInitialize, FsmInitialize>();
        On<UserTryUpdatePackageVersion, FsmUpdateVersion>();
        On<UserTryUpdatePatchManifest, FsmUpdateManifest>();
        On<UserBeginDownloadWebFiles, FsmDownloadFiles>();
        On<UserTryDownloadWebFiles, FsmCreateDownloader>();
        foreach (var node in (IStateNode[])[new FsmPatchPrepare(), new FsmCheckAppVersion(), new FsmInitialize(), new FsmUpdateVersion(),
            new FsmUpdateManifest(), new FsmCreateDownloader(), new FsmDownloadFiles(), new FsmDownloadOver(), new FsmClearCache(), new FsmPatchDone()])
            _machine.AddNode(node);
        _machine.SetBlackboardValue("AppVersionFileName", appVersionFileName);
        _machine.SetBlackboardValue("AppVersion", appVersion);
        _machine.SetBlackboardValue("PackageName", packageName);
        _machine.SetBlackboardValue("PlayMode", playMode);
    }

    void On<TEvent, TState>() where TEvent : class, IEventMessage where TState : IStateNode =>
        _eventGroup.AddListener<TEvent>(_ => _machine.ChangeState<TState>());

    /// <summary>The game may start; its tables are still being loaded.</summary>
    public bool IsDone => _steps == ESteps.Done;

    protected override void OnEnable()
    {
        if (_steps != ESteps.None) return;
        _steps = ESteps.Update;
        _machine.Run<FsmPatchPrepare>();
    }

    public void Update()
    {
        if (_steps != ESteps.Update) return;
        _machine.Update();
        if (_machine.CurrentNode != typeof(FsmPatchDone).FullName) return;
        _eventGroup.RemoveAllListener();
        _steps = ESteps.Done;
    }

    protected override void OnDestroy() => _eventGroup.RemoveAllListener();
}

/// <summary>A step of the patch. It decides itself which one follows.</summary>
abstract class PatchNode : IStateNode
{
    protected StateMachine _machine = null!;

    public void OnCreate(StateMachine machine) => _machine = machine;
    public abstract void OnEnter();
    public void OnUpdate() { }
    public void OnExit() { }

    protected string Text(string key) => _machine.GetBlackboardValue<string>(key) ?? "";
    protected PlayMode PlayMode => _machine.GetBlackboardValue<PlayMode>("PlayMode");
    protected bool HasServer => PlayMode is PlayMode.Host or PlayMode.Web;
    protected ContentPackage Package => ContentPackage.GetOrCreate(Text("PackageName"));

    /// <summary>False when the content can't be played although it is whole; the player has been told.</summary>
    protected static async Task<bool> Try(Func<Task> load)
    {
        try
        {
            await load();
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            PatchEventDefine.InitializeFailed.SendEventMessage(e.Message);
            return false;
        }
    }
}
