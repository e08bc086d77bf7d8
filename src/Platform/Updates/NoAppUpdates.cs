namespace Vrell.Update;

/// <summary>A desktop game isn't updated from within: it is always up to date.</summary>
public sealed class NoAppUpdates : IVrellAppUpdateManager
{
    public Task<CheckAppUpdateResponse> CheckAppUpdate() =>
        Task.FromResult(new CheckAppUpdateResponse(ResponseCode.OK, false));

    public Task<CommonResponse> PerformUpdate(bool userConfirmation) => Task.FromResult(new CommonResponse(ResponseCode.Error));
    public Task<CommonResponse> PreloadUpdate() => Task.FromResult(new CommonResponse(ResponseCode.Error));
}
