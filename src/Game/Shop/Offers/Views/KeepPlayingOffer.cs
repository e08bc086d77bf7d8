namespace Kestrane.Ombrix;

/// <summary>An offer of energy for a player who has run out. If the player can go on in lite mode, a button for that is below it.</summary>
public sealed class KeepPlayingOffer : CommercialPopup
{
    [SceneData] internal Button? playOnButton;

    /// <summary>Says that the next day brings a present.</summary>
    [SceneData] internal Label tomorrow = null!;
}
