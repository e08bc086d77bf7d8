namespace Vrell.Update;

/// <summary>The store's own updates: is there one, fetch it, install it.</summary>
public interface IVrellAppUpdateManager
{
    Task<CheckAppUpdateResponse> CheckAppUpdate();
    Task<CommonResponse> PerformUpdate(bool userConfirmation);
    Task<CommonResponse> PreloadUpdate();
}
