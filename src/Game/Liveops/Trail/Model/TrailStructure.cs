namespace Kestrane.Tolvik;

/// <summary>The configuration of the way up the river.</summary>
public sealed class TrailStructure : BarEventStructure<TrailConfig>
{
    /// <summary>The number of places, counted from 0.</summary>
    public int trail_length { get; set; }

    public int pattern_length { get; set; }
    public string vcmultipliers_id { get; set; } = "";
}

public sealed class TrailConfig : LiveopsStructure
{
    public TrailGameConfig game_config { get; set; } = new();

    public bool entry_popup_show_progress_bar { get; set; }
    public bool entry_popup_show_grand_prize { get; set; }
    public bool entry_popup_show_chain_index { get; set; }
    public bool entry_popup_show_grand_prize_chain_index { get; set; }
    public bool hide_close_button { get; set; }
}
