/*
 * Sets up the hidden chest event on PinataManager, which holds the logic; HiddenChest supplies
 * only its terms, and HiddenChestConfig what the board shows for its scene.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

public sealed class HiddenChest(EventFrame frame, Tolvik.Game game, Collectables treasures)
    : PinataManager(frame, game, treasures, "HiddenChest", new(
        HitKind.Chest, Currencies.AXES, "hidden_chest_event", "hidden_chest_axe_collectable", "hiddenChestEntryPopup",
        EventType.CompleteHarvestingKeys, EventType.BackFromHarvestingKeys, RewardGainSource.HiddenChest));

/// <summary>
/// PinataManager.Show loads this only if the run's SceneId equals the asset name; otherwise the
/// donkey's defaults apply.
/// </summary>
[Asset("Minigame-HiddenChest")]
internal sealed record HiddenChestConfig() : PinataGamesConfig("hiddenChestCompletePopup", "Bubbles")
{
    internal override HitKind Kind => HitKind.Chest;
}
