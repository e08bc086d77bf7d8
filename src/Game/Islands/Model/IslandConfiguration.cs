namespace Kestrane.Tolvik;

/// <summary>The server's settings for all islands. The members have the names of its fields.</summary>
public sealed class IslandConfiguration
{
    /// <summary>In seconds.</summary>
    public int island_item_boost_duration;
    public int island_item_boost_speed = 2;

    /// <summary>The price in gems for each remaining minute.</summary>
    public int island_item_finish_now_price;
    public decimal island_item_fix_price_ratio;
    public int available_boost_from_level;
    public int show_character_lock_badge_diff;
    public int show_build_reminder_until_level;
    public double show_build_reminder_coins_multiplier;
}
