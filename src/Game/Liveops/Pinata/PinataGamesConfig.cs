using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>
/// The settings for the board that depend on the event's scene. They are found by the scene's name; other scenes use these defaults.
/// </summary>
/// <param name="CompletePopup">The popup that ends the event, and opens from its badge afterwards.</param>
/// <param name="PillarFx">The effect on pillars while the event is open.</param>
public record PinataGamesConfig(string CompletePopup = "pinataCompletePopup", string PillarFx = "Confetti")
{
    /// <summary>The toy that is hit there.</summary>
    internal virtual HitKind Kind => HitKind.Pinata;
}
