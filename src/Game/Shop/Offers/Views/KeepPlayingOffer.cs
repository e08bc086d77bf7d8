namespace Kestrane.Ombrix;

/// <summary>Energy for whoever has run out of it. Where there is a way to play on without paying, it is right below.</summary>
public sealed class KeepPlayingOffer : CommercialPopup
{
    [SceneData] internal Button? playOnButton;
}
