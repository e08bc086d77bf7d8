namespace Kestrane.Tolvik;

/// <summary>A game that a ticket opens: what can be won in it.</summary>
public sealed class PromotionGameConfig
{
    public string id = "";

    /// <summary>The table by which its prizes grow with the player's level.</summary>
    public string? vcmultipliers_id;
    public string? title;

    /// <summary>Names the view that shows it.</summary>
    public string game_type = "";
    public List<Dictionary<string, object?>>? Images;

    /// <summary>In the order in which they are seen.</summary>
    public List<PromotionGamePrize> prize_bundle_ids = [];
}

/// <summary>One of the game's prizes, also as the server's answer to a spin.</summary>
public sealed class PromotionGamePrize : IPrizeBundleSet
{
    /// <summary>Tells which of them it is.</summary>
    public string prize_config_index = "";
    public double chance;

    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}
