namespace Kestrane.Tolvik;

/// <summary>A building that the player has bought. The members have the names of the server's fields.</summary>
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

    /// <summary>Whether this is the building that the player has to hit in the tutorial's attack.</summary>
    public bool is_attacked;

    /// <summary>The price in gems for each remaining minute. If null, the price that all islands share applies.</summary>
    public int? finishNowMinutePrice;

    public Dictionary<string, object?>? attacker_info;
}
