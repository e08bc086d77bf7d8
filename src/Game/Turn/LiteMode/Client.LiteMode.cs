namespace Kestrane.Tolvik;

/// <summary>Calls for lite mode, in which the player goes on without energy.</summary>
public sealed partial class Client
{
    public Task<EnterLiteModeResult> EnterLiteMode() =>
        Call<EnterLiteModeResult>("EnterLiteMode", caller: nameof(EnterLiteModeResult));

    public Task<ExitLiteModeResult> ExitLiteMode() =>
        Call<ExitLiteModeResult>("ExitLiteMode", caller: nameof(ExitLiteModeResult));
}
