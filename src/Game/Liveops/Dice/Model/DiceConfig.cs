namespace Kestrane.Tolvik;

/// <summary>What the server says of the board, and of how the event shows itself. Each has a golden half.</summary>
public sealed class DiceConfig : LiveopsStructure
{
    /// <summary>Tiles of the ring.</summary>
    public int trail_length;
    public bool show_introduction_flow = true;
    public BoardConfig? board_config, golden_board_config;
    public PrizeBundle grand_prize_bundle, backup_grand_prize_bundle;
    public bool hide_close_button, hide_golden_close_button;
    public bool entry_popup_show_progress_bar, golden_entry_popup_show_progress_bar;
    public bool entry_popup_show_grand_prize, golden_entry_popup_show_grand_prize;
    public bool trigger_golden_entry_popup;
}
