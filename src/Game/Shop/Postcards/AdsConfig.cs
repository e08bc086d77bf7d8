namespace Kestrane.Tarnhold;

/// <summary>Which adverts are loaded, and how often it is tried. The server's names.</summary>
public sealed class AdsConfig
{
    public int retry_delay_seconds { get; set; }
    public int retry_break_delay_seconds { get; set; }
    public int ad_load_delay_seconds { get; set; }
    public List<AdPromotionConfig> ad_promotions_config { get; set; } = [];

    /// <summary>Of this build. The lists for other devices are theirs.</summary>
    public List<AdConfig> ad_rewarded_units_vrell { get; set; } = [];
    public List<AdConfig> ad_interstitial_units_vrell { get; set; } = [];

    /// <param name="unit_type">"Rewarded", "Interstitial" or "Opportunistic".</param>
    public sealed record AdConfig(string unit_id, string unit_type);

    /// <summary>An offer that comes only while the best advert is worth more than the one and less than the other.</summary>
    public sealed record AdPromotionConfig(double min_rev, double max_rev, string promotion_id);
}
