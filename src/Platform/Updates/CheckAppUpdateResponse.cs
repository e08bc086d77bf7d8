namespace Vrell.Update;

public sealed record CheckAppUpdateResponse(
    ResponseCode ResponseCode, bool UpdateAvailable, string AppUpdateVersionName = "", int AppUpdateVersionCode = 0)
    : CommonResponse(ResponseCode);
