/*
 * Runs the donkey event on PinataManager, and counts a mission whenever a visit ends with all toys
 * open.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

public sealed class PinataEvent(EventFrame frame, Tolvik.Game game, Collectables treasures) : PinataManager(
    frame, game, treasures, "Pinata", new(HitKind.Pinata, Currencies.BATS, "pinata_event", "pinata_bat_collectable", "pinataEntryPopup"))
{
    protected override void Complete() => Player.UpdateMission("complete_pinata", 1, 0);
}
