/*
 * Plain data nested in a store entry; ShopItem reads its limits from here on each access.
 */
namespace Kestrane.Tolvik;

/// <summary>The limits for buying an item, and the task that it may require.</summary>
public sealed class ServerCustomData
{
    public int availability { get; set; }
    public string? item_id_before_discount { get; set; }
    public int sale_percent { get; set; }
    public int sale_old_amount { get; set; }
    /// <summary>
    /// With 3, the third, sixth and ninth purchases start a cooldown; 0 means none.
    /// </summary>
    public int usages_before_cooldown { get; set; }
    public int cooldown { get; set; }
    public int views_limit { get; set; }
    public bool is_task_locked { get; set; }
    public string? task_type { get; set; }
    public long task_effort { get; set; }
    public string? task_desc { get; set; }
    public int task_rarity { get; set; }
    public string? task_target_vc { get; set; }
}
