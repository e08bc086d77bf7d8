namespace Kestrane.Tarnhold;

/// <summary>The server's settings for adverts: which are loaded, and how often a failed load is retried.</summary>
public sealed class AdsConfig
{
    public int retry_delay_seconds { get; set; }
    public int retry_break_delay_seconds { get; set; }
    public int ad_load_delay_seconds { get; set; }
    public List<AdPromotionConfig> ad_promotions_config { get; set; } = [];

    /// <summary>The units for this build. The server has other lists for other devices.</summary>
    public List<AdConfig> ad_rewarded_units_vrell { get; set; } = [];
    public List<AdConfig> ad_interstitial_units_vrell { get; set; } = [];

    /// <param name="unit_type">"Rewarded", "Interstitial" or "Opportunistic".</param>
    public sealed record AdConfig(string unit_id, string unit_type);

    /// <summary>An offer that is shown only while the best advert's revenue is between these two.</summary>
    public sealed record AdPromotionConfig(double min_rev, double max_rev, string promotion_id);
}
