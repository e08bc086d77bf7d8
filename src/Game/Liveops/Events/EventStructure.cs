using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>What the configurations of all events have in common. Events derive their own from it and add what they need.</summary>
public class EventStructure<TConfig> where TConfig : LiveopsStructure
{
    public TConfig? config;
    public EventSchedule? schedule;
    public EventArt? art;
}

/// <summary>The same for events with a bar.</summary>
public class BarEventStructure<TConfig> : EventStructure<TConfig> where TConfig : LiveopsStructure
{
    public GaeBaseServerData? GaeBase;
}

public class LiveopsStructure
{
    public string id = "", title = "", start_time = "", client_end_time = "";

    /// <summary>From the second on the event is seen, from the first on the player takes part.</summary>
    public int starting_level_available, starting_level_lock;
    public List<Trigger> triggers = [];

    public string timer_text_color = "", unlock_popup_button_label = "";
    public bool trigger_entry_popup;

    /// <summary>Some events call it so.</summary>
    public int starting_level { set => starting_level_available = value; }
}

public sealed class EventSchedule
{
    public string start_time = "", client_end_time = "";

    /// <summary>On the server. It counts here only where there is none for the game.</summary>
    public string end_time = "";

    /// <summary>For events that are shown for a while after their end.</summary>
    public string client_active_end_time = "";
}

public sealed class EventArt
{
    public string id = "";

    /// <summary>Some events name a way of their own.</summary>
    public string trail_addressable = "";
    public List<Dictionary<string, object?>> images = [];
}
