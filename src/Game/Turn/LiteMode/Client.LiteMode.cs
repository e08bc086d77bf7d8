namespace Kestrane.Tolvik;

/// <summary>Playing on without energy.</summary>
public sealed partial class Client
{
    public Task<EnterLiteModeResult> EnterLiteMode() =>
        Call<EnterLiteModeResult>("EnterLiteMode", caller: nameof(EnterLiteModeResult));

    public Task<ExitLiteModeResult> ExitLiteMode() =>
        Call<ExitLiteModeResult>("ExitLiteMode", caller: nameof(ExitLiteModeResult));
}
