namespace Kestrane.Tolvik;

/// <summary>
/// Calls for lite mode, in which the player goes on without energy. They aren't repeated at the next start, because the mode ends with the login.
/// </summary>
public sealed partial class Client
{
    public Task<EnterLiteModeResult> EnterLiteMode() => ChangeMode<EnterLiteModeResult>("EnterLiteMode");

    public Task<ExitLiteModeResult> ExitLiteMode() => ChangeMode<ExitLiteModeResult>("ExitLiteMode");

    private async Task<TReply> ChangeMode<TReply>(string procedure)
    {
        try
        {
            return (await Ask<TReply>(procedure, caller: typeof(TReply).Name))!;
        }
        finally
        {
            ChangesMade++;
        }
    }
}
