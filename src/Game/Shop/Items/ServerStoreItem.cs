/*
 * Carries the server's description of one item or offer, in properties named like the server's
 * fields. ShopItem keeps the record and reads most properties live, but copies the prices, usages,
 * views and remaining seconds at construction and counts on from there. Subclasses read the fields
 * for their own kind of offer, such as the section or reduction fields.
 */
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>Something for sale, as the server describes it to this player.</summary>
public sealed class ServerStoreItem
{
    public ServerPlayFabStoreItem playfab_store_item { get; set; } = new();
    public List<Trigger>? triggers { get; set; }
    public List<Dictionary<string, object?>>? images { get; set; }

    /// <summary>The number of the variant for each of the <see cref="images"/> that has several, by the id of its place.</summary>
    public Dictionary<string, long>? variants { get; set; }
    public string? id { get; set; }
    public string? display_name { get; set; }
    public string? type { get; set; }
    /// <summary>
    /// Looked up in the catalog only for type "shop" or when prize_bundle is empty; otherwise
    /// prize_bundle wins.
    /// </summary>
    public string? bundle_id { get; set; }
    public string? backup_bundle_id { get; set; }
    public PrizeBundle prize_bundle { get; set; }
    /// <summary>
    /// Used when the main prize is missing or fails validation, or after the server granted the
    /// backup.
    /// </summary>
    public PrizeBundle backup_prize_bundle { get; set; }
    public string? buy_button_text { get; set; }
    /// <summary>
    /// ShopItem parses this and end_time in its constructor, and unreadable text throws a
    /// FormatException there.
    /// </summary>
    public string? start_time { get; set; }
    public string? end_time { get; set; }
    /// <summary>
    /// Parsed only when not empty. For daily items the countdown runs to this time instead of
    /// end_time.
    /// </summary>
    public string? daily_end_time { get; set; }
    public int usages { get; set; }
    /// <summary>
    /// The countdown's starting value. Below 1 the item starts inactive and no wait for its end is
    /// begun.
    /// </summary>
    public int seconds_remaining { get; set; }
    public int seconds_remaining_cooldown { get; set; }
    public int timer_seconds { get; set; }
    public bool time_limited { get; set; }
    public bool in_cooldown { get; set; }
    public bool is_ad { get; set; }
    public bool is_banner { get; set; }
    public bool is_daily { get; set; }
    public bool has_badge { get; set; }
    public string? badge_tab { get; set; }
    public bool is_persistent_badge { get; set; }
    public bool show_timer { get; set; }
    public bool show_counter { get; set; }
    public bool show_progress_bar { get; set; }
    public bool is_limited_purchase_amount { get; set; }
    public bool hide_close_button { get; set; }
    public int purchase_limit { get; set; }
    public string? multi_offer_id { get; set; }
    public int section_id { get; set; }
    public bool is_multi_offer { get; set; }
    public bool is_task { get; set; }
    public string? popup_name { get; set; }
    public bool is_sequential { get; set; }
    public string? vcmultipliers_id { get; set; }
    public int level { get; set; }
    public int views { get; set; }
    public long cache_version { get; set; }
    public bool has_url { get; set; }
    public bool can_display_with_others { get; set; }
    public string? url { get; set; }
    public string? movement_animation_address { get; set; }
    public bool badge_on_right { get; set; }
    public bool is_unlimited_offer { get; set; }
    public bool is_grand_prize { get; set; }
    public bool show_grand_prize_popup { get; set; }
    public bool show_progress_counter { get; set; }
    public bool is_big_prize { get; set; }
    public bool tap_to_collect { get; set; }
    public string? tap_to_collect_popup_name { get; set; }
    public string? free_text { get; set; }
    public int score_reward { get; set; }
    public int current_score { get; set; }
    public List<Mission>? missions { get; set; }
    public TaskProgressDto? task_progress { get; set; }
    /// <summary>
    /// Percentages of the full stock, one per step. With 100, 50, 25 and 10 over ten hours, the
    /// interval is 10 / (4 + 1) = 2 hours, and a stock of 200 falls to 100 just after the first
    /// hour.
    /// </summary>
    public List<float>? availability_reduction_rates { get; set; }
    public string? offer_type { get; set; }
    public string? availability_display_format { get; set; }
    public string? bonus_value_display_format { get; set; }
    public int bonus_value { get; set; }
    public bool is_blocker { get; set; }
    public List<int>? unblock_items { get; set; }
    public string? choice_group { get; set; }
    public int chain_index { get; set; }
    public string? chain_id { get; set; }

    /// <summary>
    /// Finds the main prize only; validation and the fallback to the backup bundle happen in
    /// ShopItem.GetActiveBundle.
    /// </summary>
    public CatalogItem? GetCatalogBundle(Catalog catalog) => ShopBundles.Find(catalog, type, bundle_id, prize_bundle);
}
