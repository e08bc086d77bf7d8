namespace Kestrane.Platform;

public enum ConsentAnswer
{
    AcceptAll,
    DenyAll,
    Granular,
    NoInteraction
}
