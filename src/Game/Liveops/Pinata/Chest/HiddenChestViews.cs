/*
 * Holds the look of the hidden chest event: one HitKind with its pictures and texts, which the
 * scene and both popups share, so that a change there reaches all three.
 */
namespace Kestrane.Ombrix;

public sealed partial record HitKind
{
    /// <summary>
    /// Declared inside HitKind because Rain has a private init and can't be set from outside.
    /// </summary>
    public static readonly HitKind Chest = new(
        "Hidden chest", "DeepChest", "chestWood", "axe", "knock", "The chest is full of treasure!", "Tap the chest till it gives way!",
        "All chests are open!")
    {
        Rain = ["coin", "gem", "coin", "Cards/card_5_9", "coin", "star", "Cards/card_2_1", "gem", "Cards/card_5_4"],
    };
}

[Asset("Minigame-HiddenChest")]
internal sealed class HiddenChestSceneLayout() : EventSceneLayout<PinataCanvas>(
    new PinataCanvasLayout(HitKind.Chest, new DeepStageLayout()), typeof(DeepChestForms));

[Asset("hiddenChestEntryPopup")]
internal sealed class HiddenChestEntryLayout() : HitEntryLayout(HitKind.Chest);

/// <summary>
/// The name must equal CompletePopup in HiddenChestConfig.
/// </summary>
[Asset("hiddenChestCompletePopup")]
internal sealed class HiddenChestCompleteLayout() : HitCompleteLayout(HitKind.Chest, "Treasure found!", "Up we go!");
