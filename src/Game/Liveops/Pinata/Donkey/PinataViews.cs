/*
 * Holds the look of the donkey event: the HitKind that its scene, entry popup and complete popup
 * share, each found by its asset name.
 */
namespace Kestrane.Ombrix;

public sealed partial record HitKind
{
    /// <summary>
    /// The range yields card_3_1 to card_3_9, so pictures with all nine names must exist.
    /// </summary>
    public static readonly HitKind Pinata = new(
        "Pinata party", "Pinata", "pinata", "bat", "pok", "The donkey is full of prizes!", "Tap the donkey till it bursts!",
        "All donkeys have burst!")
    {
        Rain = [.. Enumerable.Range(1, 9).Select(i => $"Cards/card_3_{i}")],
    };
}

[Asset("Minigame-Pinata")]
internal sealed class PinataSceneLayout() : EventSceneLayout<PinataCanvas>(
    new PinataCanvasLayout(HitKind.Pinata, new FeastStageLayout()), typeof(DonkeyForms));

[Asset("pinataEntryPopup")]
internal sealed class PinataEntryLayout() : HitEntryLayout(HitKind.Pinata);

[Asset("pinataCompletePopup")]
internal sealed class PinataCompleteLayout() : HitCompleteLayout(HitKind.Pinata, "Hooray!", "Great!");
