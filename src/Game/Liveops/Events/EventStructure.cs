using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>The parts that the configurations of all events have in common. Events derive their own from it and add what they need.</summary>
public class EventStructure<TConfig> where TConfig : LiveopsStructure
{
    public TConfig? config;
    public EventSchedule? schedule;
    public EventArt? art;
}

public class BarEventStructure<TConfig> : EventStructure<TConfig> where TConfig : LiveopsStructure
{
    public GaeBaseServerData? GaeBase;
}

public class LiveopsStructure
{
    public string id = "", title = "", start_time = "", client_end_time = "";

    /// <summary>The first is the level at which the player takes part, the second the one at which the padlocked event is shown.</summary>
    public int starting_level_available, starting_level_lock;
    public List<Trigger> triggers = [];

    public string timer_text_color = "", unlock_popup_button_label = "";
    public bool trigger_entry_popup;

    /// <summary>Null for events in which nothing is spent.</summary>
    public EventTools? tools;

    /// <summary>The name that some events use for <see cref="starting_level_available"/>.</summary>
    public int starting_level { set => starting_level_available = value; }
}

/// <summary>What players spend in an event, such as throws of the dice. It expires with the run.</summary>
public sealed class EventTools
{
    /// <summary>What players call one of them, and several.</summary>
    public string one = "tool", many = "tools";

    /// <summary>The sentence that says what brings more of them.</summary>
    public string more = "Your bridges bring what you need.";

    public string Name(long count) => count == 1 ? one : many;
}

public sealed class EventSchedule
{
    public string start_time = "", client_end_time = "";

    /// <summary>When the event ends on the server. The game uses it only when <see cref="client_end_time"/> is empty.</summary>
    public string end_time = "";

    /// <summary>When play ends, for events that are still shown for a while afterwards.</summary>
    public string client_active_end_time = "";
}

public sealed class EventArt
{
    public string id = "";

    /// <summary>The asset of an event's own trail, if it has one.</summary>
    public string trail_addressable = "";
    public List<Dictionary<string, object?>> images = [];
}
