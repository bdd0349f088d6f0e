namespace Halvost.Game;

/// <summary>The empty game that a gallery entry is shown in.</summary>
public sealed class GalleryStage
{
    readonly GalleryEntry entry;
    readonly Task showing;
    Node? sheet;
    double readyAt = double.NaN;

    GalleryStage(GalleryEntry entry, string language)
    {
        // What an entry awaits must come back to this thread, also before the first step.
        MainThread.Install();
        this.entry = entry;
        Language = language;
        Platform.Device = new SilentDevice { Language = language };
        // The texts of templates keep the last entry's language otherwise.
        LocalizedText.LanguageChanged();
        Camera = new Node("MainCamera").Add(new Camera());
        showing = Show();
    }

    public static GalleryStage Open(GalleryEntry entry, string language) => new(entry, language);

    /// <summary>"zh", "en" or "ko".</summary>
    public string Language { get; }

    public Camera Camera { get; }

    /// <summary>A sheet of 720 units' width for entries that open no window.</summary>
    public Node Sheet
    {
        get
        {
            if (sheet is not null) return sheet;
            sheet = new Node("Sheet");
            sheet.Add(new Canvas { Camera = Camera });
            return sheet;
        }
    }

    public bool IsPrepared => showing.IsCompleted;

    /// <summary>Whether the entry is prepared and has had its time to settle.</summary>
    public bool IsSettled
    {
        get
        {
            if (!showing.IsCompleted) return false;
            if (double.IsNaN(readyAt)) readyAt = Time.UnscaledNow;
            return Time.UnscaledNow - readyAt >= entry.Seconds;
        }
    }

    /// <summary>Whether what is worth a series of pictures has begun: at <see cref="Roll"/>, at the latest in the prepared state.</summary>
    public bool IsRolling { get => field || showing.IsCompleted; private set; }

    /// <summary>For an entry that goes on to show something that moves: the series begins here.</summary>
    public void Roll() => IsRolling = true;

    public bool HasFailed { get; private set; }

    async Task Show()
    {
        try { await entry.Show(this); }
        catch (Exception e)
        {
            HasFailed = true;
            Log.Exception(e, entry.Name);
        }
    }

    /// <summary>The services stay for the next entry; a battle is begun anew.</summary>
    static void EndBattle()
    {
        if (!BattleMgr.Exists) return;
        var scene = BattleMgr.Inst.BattleGo;
        SingletonRegistry.Destroy<BattleMgr>();
        SingletonRegistry.Destroy<BattleCameraMgr>();
        scene?.Destroy();
    }

    public void Close()
    {
        EndBattle();
        GalleryPlayer.ForgetAnswers();
        sheet?.Destroy();
        Camera.Node.Destroy();
    }
}
