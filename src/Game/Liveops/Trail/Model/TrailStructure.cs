namespace Kestrane.Tolvik;

/// <summary>The configuration of the way up the river.</summary>
public sealed class TrailStructure : BarEventStructure<TrailConfig>
{
    /// <summary>The number of places, counted from 0.</summary>
    public int trail_length { get; set; }

    /// <summary>The length of the pattern that repeats on the path.</summary>
    public int pattern_length { get; set; }
    public string vcmultipliers_id { get; set; } = "";
}

public sealed class TrailConfig : LiveopsStructure
{
    public TrailGameConfig game_config { get; set; } = new();

    /// <summary>Whether the entry popup shows a progress bar.</summary>
    public bool entry_popup_show_progress_bar { get; set; }
    public bool entry_popup_show_grand_prize { get; set; }
    public bool entry_popup_show_chain_index { get; set; }
    public bool entry_popup_show_grand_prize_chain_index { get; set; }
    public bool hide_close_button { get; set; }
}
