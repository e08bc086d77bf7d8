/*
 * Three events run on PinataManager and differ here only in the name and the PinataTerms that they
 * pass to it. The last three terms default to the pinata's own values, so an event that left them
 * out would share the pinata's moments and its reward source.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

public sealed class PinataEvent(EventFrame frame, Tolvik.Game game, Collectables treasures) : PinataManager(frame, game, treasures, "Pinata", new(
    HitKind.Pinata, Currencies.BATS, "pinata_event", "pinata_bat_collectable", "pinataEntryPopup",
    EventType.PinataEventCompleted, EventType.BackFromPinata, RewardGainSource.Pinata));

/// <summary>
/// The treasure is null, so the terms name no treasure on pillars that brings axes.
/// </summary>
public sealed class HiddenChest(EventFrame frame, Tolvik.Game game, Collectables treasures)
    : PinataManager(frame, game, treasures, "HiddenChest", new(
        HitKind.Chest, Currencies.AXES, "hidden_chest_event", Treasure: null, "hiddenChestEntryPopup",
        EventType.CompleteHarvestingKeys, EventType.BackFromHarvestingKeys, RewardGainSource.HiddenChest));

public sealed class JackInTheBox(EventFrame frame, Tolvik.Game game, Collectables treasures)
    : PinataManager(frame, game, treasures, "JackInTheBox", new(
        HitKind.Jack, Currencies.GLOVES, "jack_in_the_box_event", "jack_in_the_box_note_collectable", "jackInTheBoxEntryPopup",
        EventType.CompleteJackInTheBox, EventType.BackFromJackInTheBox, RewardGainSource.JackInTheBox));
