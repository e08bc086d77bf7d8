namespace Kestrane.Tolvik;

/// <summary>The server's settings for the board and the event's views. Each has a second set for the golden board.</summary>
public sealed class DiceConfig : LiveopsStructure
{
    /// <summary>The number of tiles in the ring.</summary>
    public int trail_length;
    public bool show_introduction_flow = true;
    public BoardConfig? board_config, golden_board_config;
    public PrizeBundle grand_prize_bundle, backup_grand_prize_bundle;
    public bool hide_close_button, hide_golden_close_button;
    public bool entry_popup_show_progress_bar, golden_entry_popup_show_progress_bar;
    public bool entry_popup_show_grand_prize, golden_entry_popup_show_grand_prize;
    public bool trigger_golden_entry_popup;
}
