namespace Kestrane.Tolvik;

/// <summary>A task of an offer, put together from the offer's record.</summary>
public sealed class TaskInOfferDto : MissionDto
{
    public string? segment_id { get; set; }
    public string? multi_offer_id { get; set; }
    public string? offer_id { get; set; }
    public string? vc_multiplier_id { get; set; }
    public int section_id { get; set; }
    public bool is_task_locked { get; set; }
    public DateTime start_date { get; set; }
    public DateTime end_date { get; set; }
}
