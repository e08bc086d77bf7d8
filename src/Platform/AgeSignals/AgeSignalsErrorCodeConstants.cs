namespace Kestrane.Platform;

public static class AgeSignalsErrorCodeConstants
{
    public const int NoError = 0;
    public const int ApiNotAvailable = -1;
    public const int PlayStoreNotFound = -2;
    public const int NetworkError = -3;
    public const int PlayServicesNotFound = -4;
    public const int CannotBindToService = -5;
    public const int PlayStoreVersionOutdated = -6;
    public const int PlayServicesVersionOutdated = -7;
    public const int ClientTransientError = -8;
    public const int AppNotOwned = -9;
    public const int SdkVersionOutdated = -10;
    public const int InternalError = -100;
}
