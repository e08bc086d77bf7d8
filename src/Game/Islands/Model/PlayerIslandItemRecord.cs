namespace Kestrane.Tolvik;

/// <summary>A building that the player has bought, as the backend keeps it; members by their names there.</summary>
public sealed class PlayerIslandItemRecord
{
    public string id = "";
    public int boosts;
    public DateTime build_start_time;

    /// <summary>The zero time when there was none.</summary>
    public DateTime boost_start_time;
    public bool completed;

    /// <summary>Seconds.</summary>
    public int boost_duration, build_duration;
    public int boost_speed;
    public bool is_broken;

    /// <summary>Of somebody else's in a tutorial: the one that the player is shown to hit.</summary>
    public bool is_attacked;

    /// <summary>Without one, that of all islands counts.</summary>
    public int? finishNowMinutePrice;

    /// <summary>Who has broken it last.</summary>
    public Dictionary<string, object?>? attacker_info;
}
