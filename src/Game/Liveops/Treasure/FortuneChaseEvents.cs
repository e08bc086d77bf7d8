using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The event that is played in sand or with balloons.</summary>
public sealed class FortuneChaseEvent(EventFrame frame, Characters characters)
    : FortuneChaseEventsManager(frame, characters, "FortuneChase", "Dig", new(
        Currencies.SHOVELS, Currencies.CHASE_POINTS, ["fc_small_collectable", "fc_medium_collectable", "fc_large_collectable"], "FCState",
        EventType.CompleteFortunePoppin, EventType.BackFromFC, EventType.OutOfShovels), [FortuneChase.SAND, FortuneChase.BALLOONS]);

/// <summary>The event that is played in a mine.</summary>
public sealed class ZezezeRovudirizEvent(EventFrame frame, Characters characters)
    : FortuneChaseEventsManager(frame, characters, "ZezezeRovudiriz", "Mine", new(
        Currencies.PICKAXES, Currencies.MINE_POINTS, ["ha_small_collectable", "ha_medium_collectable", "ha_large_collectable"], "HAState",
        EventType.CompleteZezezeRovudiriz, EventType.BackFromHA, EventType.OutOfDynamites), [FortuneChase.ROCK]);
