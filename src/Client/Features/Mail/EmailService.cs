namespace Halvost.Game;

/// <summary>The player's mail, as the server lists it.</summary>
[Service(380)]
public sealed partial class EmailService : Service<EmailService>
{
    readonly EventGroup eventGroup = new();
    readonly Deferred refresh;

    public EmailService() => refresh = new(() => RequestEmailList(quiet: true).Forget());

    public IList<MailData> Data { get; private set; } = [];

    // Opened systems bring letters, and nothing else tells of them. Several open at once.
    public override void OnCreate(object? arg) => eventGroup.AddListener<SystemUnLockChange>(_ => refresh.Ask());
    public override void OnDestroy() => eventGroup.Clear();

    public override void Init(S2CServerLogin login) => Take(login.MailDatas);

    public override void NewDay(S2CServerLogin today) => refresh.Ask();

    void Take(IList<MailData> letters)
    {
        Data = letters;
        DataMgr.Inst.RefMailRedPoint();
        MailChangeEvent.SendEventMessage();
    }

    public Task<Result<S2CUserEmailList>> RequestEmailList(bool quiet = false) =>
        Ask<S2CUserEmailList>(new C2SUserEmailList(), reply => Take(reply.MailDatas), quiet, tells: !quiet);

    /// <param name="id">Empty claims every letter that can be claimed.</param>
    public Task<Result<S2CUserEmailRewardRecv>> RequestRewardRecv(string id) => Ask<S2CUserEmailRewardRecv>(new C2SUserEmailRewardRecv { Id = id }, reply =>
    {
        foreach (var claimed in reply.Ids)
            if (Find(claimed) is { } letter) letter.MailState = MailState.Receive;
        DataMgr.Inst.RefMailRedPoint();
        MailChangeEvent.SendEventMessage();
    }, tells: true);

    /// <param name="id">Empty throws away all that the player is done with.</param>
    public Task<Result<S2CUserEmailRemove>> RequestRemove(string id) => Ask<S2CUserEmailRemove>(new C2SUserEmailRemove { Id = id }, reply =>
    {
        foreach (var gone in reply.Ids)
            if (Find(gone) is { } letter) Data.Remove(letter);
        MailChangeEvent.SendEventMessage();
    }, tells: true);

    MailData? Find(string id) => Data.LastOrDefault(letter => letter.Id == id);

    /// <summary>A letter's title or content. The world writes the ids of the game's own texts, as it does not know the reader's language.</summary>
    public static string TextOf(string written) =>
        written.Length > 0 && written.All(char.IsAsciiDigit) && int.TryParse(written, out var id) && L10nHelper.GetLanguage(id) is { } text ? text : written;
}
