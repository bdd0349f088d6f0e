namespace Halvost.Boot;

/// <summary>What the content patch tells of itself.</summary>
public static class PatchEventDefine
{
    public sealed record PatchStatesChange(PatchStatesChange.PatchState State, string Tips) : IEventMessage
    {
        public enum PatchState { Init, GetLatestVer, UpdateManifest, UpdateInit, UpdateRes, ClearCache, Over }

        public static void SendEventMessage(PatchState state, string tips) => Events.Send(new PatchStatesChange(state, tips));
    }

    public sealed record CheckVersionFailed : Signal<CheckVersionFailed>;
    public sealed record MustUpdateApplication : Signal<MustUpdateApplication>;

    public sealed record InitializeFailed(string Error) : IEventMessage
    {
        public static void SendEventMessage(string error) => Events.Send(new InitializeFailed(error));
    }

    public sealed record PackageVersionUpdateFailed : Signal<PackageVersionUpdateFailed>;
    public sealed record PatchManifestUpdateFailed : Signal<PatchManifestUpdateFailed>;

    public sealed record FoundUpdateFiles(int TotalCount, long TotalSizeBytes) : IEventMessage
    {
        public static void SendEventMessage(int totalCount, long totalSizeBytes) => Events.Send(new FoundUpdateFiles(totalCount, totalSizeBytes));
    }

    public sealed record DownloadProgressUpdate(int TotalDownloadCount, int CurrentDownloadCount, long TotalDownloadSizeBytes, long CurrentDownloadSizeBytes) : IEventMessage
    {
        public static void SendEventMessage(int totalCount, int currentCount, long totalBytes, long currentBytes) =>
            Events.Send(new DownloadProgressUpdate(totalCount, currentCount, totalBytes, currentBytes));
    }

    public sealed record WebFileDownloadFailed(string FileName, string Error) : IEventMessage
    {
        public static void SendEventMessage(string fileName, string error) => Events.Send(new WebFileDownloadFailed(fileName, error));
    }
}

/// <summary>Asks the content patch to try a step again.</summary>
public static class UserEventDefine
{
    public sealed record UserTryCheckAppVersion : Signal<UserTryCheckAppVersion>;
    public sealed record UserTryInitialize : Signal<UserTryInitialize>;
    public sealed record UserTryUpdatePackageVersion : Signal<UserTryUpdatePackageVersion>;
    public sealed record UserTryUpdatePatchManifest : Signal<UserTryUpdatePatchManifest>;
    public sealed record UserBeginDownloadWebFiles : Signal<UserBeginDownloadWebFiles>;
    public sealed record UserTryDownloadWebFiles : Signal<UserTryDownloadWebFiles>;
}
