namespace Kestrane.Tolvik;

/// <summary>A building that the player has bought, as the backend keeps it; members by their names there.</summary>
public sealed class PlayerIslandItemRecord
{
    public string id = "";
    public int boosts;
    public DateTime build_start_time;

    /// <summary>The zero time if there was no boost.</summary>
    public DateTime boost_start_time;
    public bool completed;

    /// <summary>In seconds.</summary>
    public int boost_duration, build_duration;
    public int boost_speed;
    public bool is_broken;

    /// <summary>In the tutorial's attack: the building that the player is told to hit.</summary>
    public bool is_attacked;

    /// <summary>If missing, the price that all islands share applies.</summary>
    public int? finishNowMinutePrice;

    public Dictionary<string, object?>? attacker_info;
}
