namespace Kestrane.Tolvik;

/// <summary>The settings of a wheel game, which a ticket opens: its prizes and pictures.</summary>
public sealed class PromotionGameConfig
{
    public string id = "";

    /// <summary>The table that scales the prizes with the player's level.</summary>
    public string? vcmultipliers_id;
    public string? title;

    /// <summary>The id of the popup's view.</summary>
    public string game_type = "";
    public List<Dictionary<string, object?>>? Images;

    /// <summary>In display order.</summary>
    public List<PromotionGamePrize> prize_bundle_ids = [];
}

/// <summary>A prize of the game. The server also answers a spin with one.</summary>
public sealed class PromotionGamePrize : IPrizeBundleSet
{
    /// <summary>Identifies the prize within the game.</summary>
    public string prize_config_index = "";
    public double chance;

    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}
