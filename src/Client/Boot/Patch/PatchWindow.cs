using static Halvost.Boot.PatchEventDefine;

namespace Halvost.Boot;

/// <summary>
/// Shows how far the content is, and tells what went wrong. Every box ends the game: it cannot be played in part.
/// </summary>
public sealed class PatchWindow : Component, IUpdated
{
    // Below the login window, which opens over it.
    const int sortOrder = 50;
    const double megabyte = 1 << 20;

    // The sky of the login window, which takes its place.
    static readonly Sprite sky = new("sky", new(4, 64), new ScreenSides.Fade(4, 64, (_, y) => Color.Lerp(Color.Parse("#2f5fd2"), Color.Parse("#9fcdf7"), y)));

    readonly EventGroup _eventGroup = new();
    readonly List<MessageBox> _msgBoxList = [];
    PatchWindowComps comps = null!;
    float? target;

    public static Node Create()
    {
        var node = Templates.Create("PatchWindow", WindowManager.Desktop);
        node.Stretch();
        node.Add(new SortRoot { SortOrder = sortOrder });
        return node.Add(new PatchWindow()).Node;
    }

    protected override void OnCreate()
    {
        comps = new(Node);
        comps.mRImgSky.Sprite = sky;
        comps.mTxtTips.Value = "";
        comps.mTransMessgeBox.SetActive(false);
        _eventGroup.AddListener<CheckVersionFailed>(_ => Tell("版本检测失败，请重启游戏.", "The version could not be checked. Please restart the game.", "버전을 확인할 수 없습니다. 게임을 다시 시작해 주세요."));
        _eventGroup.AddListener<MustUpdateApplication>(_ => Tell("更新失败，请重启游戏.", "There is a newer version of the game. Please update it.", "새 버전이 있습니다. 게임을 업데이트해 주세요."));
        _eventGroup.AddListener<InitializeFailed>(_ =>
        {
            if (Boot.MendsPackage) Tell("初始化失败，请重启游戏.", "The game's files are damaged. Please restart the game.", "게임 파일이 손상되었습니다. 게임을 다시 시작해 주세요.");
            else Tell("初始化失败，请重新解压整个游戏文件夹.", "The game's files are damaged. Please unpack the whole folder anew.", "게임 파일이 손상되었습니다. 폴더 전체의 압축을 다시 풀어 주세요.");
        });
        _eventGroup.AddListener<PackageVersionUpdateFailed>(_ => Tell("包版本更新失败，请重启游戏.", "The latest content could not be found. Please restart the game.", "최신 콘텐츠를 찾을 수 없습니다. 게임을 다시 시작해 주세요."));
        _eventGroup.AddListener<PatchManifestUpdateFailed>(_ => Tell("清单更新失败，请重启游戏.", "The list of new content could not be loaded. Please restart the game.", "새 콘텐츠 목록을 불러올 수 없습니다. 게임을 다시 시작해 주세요."));
        _eventGroup.AddListener<FoundUpdateFiles>(_ => Tell("文件更新失败，请重启游戏.", "Some content is missing. Please restart the game.", "일부 콘텐츠가 없습니다. 게임을 다시 시작해 주세요."));
        _eventGroup.AddListener<DownloadProgressUpdate>(ShowDownload);
        _eventGroup.AddListener<WebFileDownloadFailed>(_ => Tell("下载文件失败，请重启游戏.", "A file could not be downloaded. Please restart the game.", "파일을 다운로드할 수 없습니다. 게임을 다시 시작해 주세요."));
        _eventGroup.AddListener<PatchStatesChange>(_ =>
        {
            comps.mTxtTips.Value += ".";
            target = 1;
        });
    }

    protected override void OnDestroy() => _eventGroup.RemoveAllListener();

    void ShowDownload(DownloadProgressUpdate e)
    {
        target = null;
        comps.mSliderProgress.Value = (float)e.CurrentDownloadCount / e.TotalDownloadCount;
        comps.mTxtTips.Value = string.Create(CultureInfo.InvariantCulture,
            $"{e.CurrentDownloadCount}/{e.TotalDownloadCount} {e.CurrentDownloadSizeBytes / megabyte:0.0}MB/{e.TotalDownloadSizeBytes / megabyte:0.0}MB");
    }

    public void Update()
    {
        if (target is not { } to) return;
        var bar = comps.mSliderProgress;
        bar.Value += (to - bar.Value) * (float)Math.Clamp(Time.DeltaTime, 0, 1);
    }

    /// <summary>No table of texts is there yet: the device's language is served from here, below the original.</summary>
    void Tell(string text, string english, string korean)
    {
        var language = L10nHelper.Forced ?? L10nHelper.Of(Platform.Device.Language);
        var own = language switch
        {
            L10nHelper.ChineseSimplified => "",
            L10nHelper.Korean => $"\n\n{korean}",
            _ => $"\n\n{english}",
        };
        ShowMessageBox(text + own, Lifecycle.Quit);
    }

    void ShowMessageBox(string content, Action? ok)
    {
        var box = _msgBoxList.Find(b => !b.ActiveSelf);
        if (box is null) _msgBoxList.Add(box = new(comps.mTransMessgeBox.Copy(comps.mTransMessgeBox.Parent)));
        box.Show(content, ok);
    }

    sealed class MessageBox
    {
        readonly Node _cloneObject;
        readonly Text _content;
        Action? _clickOK;

        public MessageBox(Node node)
        {
            _cloneObject = node;
            _content = node.Find("Box/txt_content")!.Get<Text>()!;
            node.Find("Box/btn_ok")!.Get<Button>()!.onClick += OnClickYes;
        }

        public bool ActiveSelf => _cloneObject.ActiveSelf;

        public void Show(string content, Action? ok)
        {
            (_content.Value, _clickOK) = (content, ok);
            _cloneObject.SetActive(true);
            _cloneObject.SetAsLastSibling();
        }

        void OnClickYes()
        {
            _clickOK?.Invoke();
            (_content.Value, _clickOK) = ("", null);
            _cloneObject.SetActive(false);
        }
    }
}
