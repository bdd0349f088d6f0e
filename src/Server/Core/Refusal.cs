namespace Halvost.Server;

/// <summary>Ends a request with an error code. What it had changed is taken back.</summary>
public sealed class Refusal(ErrorCode code, string? reason = null) : Exception(reason ?? code.ToString())
{
    public ErrorCode Code => code;
}
