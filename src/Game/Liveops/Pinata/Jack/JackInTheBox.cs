/*
 * Sets up the jack-in-the-box event on PinataManager, with its own currency, treasure and the
 * moments told after a visit.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

public sealed class JackInTheBox(EventFrame frame, Tolvik.Game game, Collectables treasures)
    : PinataManager(frame, game, treasures, "JackInTheBox", new(
        HitKind.Jack, Currencies.GLOVES, "jack_in_the_box_event", "jack_in_the_box_note_collectable", "jackInTheBoxEntryPopup",
        EventType.CompleteJackInTheBox, EventType.BackFromJackInTheBox, RewardGainSource.JackInTheBox));

/// <summary>
/// The first argument names the popup that PinataManager.Press opens once all boxes are done.
/// </summary>
[Asset("Minigame-JackInTheBox")]
internal sealed record JackInTheBoxConfig() : PinataGamesConfig("jackInTheBoxCompletePopup", "Stars")
{
    /// <summary>
    /// Without this, that popup would show the donkey's picture and text.
    /// </summary>
    internal override HitKind Kind => HitKind.Jack;
}
