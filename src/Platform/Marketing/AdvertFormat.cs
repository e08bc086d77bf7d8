namespace Kestrane.Platform;

public enum AdvertFormat
{
    Rewarded,
    Interstitial,
}
