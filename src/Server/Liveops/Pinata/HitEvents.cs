namespace Kestrane.Server;

/// <summary>The objects are pinatas.</summary>
internal sealed class Pinata(EventFrame frame, EventPrizes prizes, Actions actions)
    : HitEvent(frame, prizes, actions, "Pinata", "pinata/donkey", "pinata_event", Currencies.BATS, "pinata_bat_collectable")
{
    protected override void Complete(PlayerSession player) => player.Counters["complete_pinata"]++;
}

/// <summary>The objects are chests. The mission bar and the daily missions bring tools for them, too, so fewer lie on pillars.</summary>
internal sealed class HiddenChest(EventFrame frame, EventPrizes prizes, Actions actions)
    : HitEvent(frame, prizes, actions, "HiddenChest", "pinata/chest", "hidden_chest_event", Currencies.AXES, "hidden_chest_axe_collectable", pillars: 2);

/// <summary>The objects are toy boxes, each with a figure on a spring.</summary>
internal sealed class JackInTheBox(EventFrame frame, EventPrizes prizes, Actions actions)
    : HitEvent(frame, prizes, actions, "JackInTheBox", "pinata/jack", "jack_in_the_box_event", Currencies.GLOVES, "jack_in_the_box_note_collectable");
