namespace Vrell.Update;

/// <summary>Checks for updates in the device's store, downloads and installs them.</summary>
public interface IVrellAppUpdateManager
{
    Task<CheckAppUpdateResponse> CheckAppUpdate();
    Task<CommonResponse> PerformUpdate(bool userConfirmation);
    Task<CommonResponse> PreloadUpdate();
}
