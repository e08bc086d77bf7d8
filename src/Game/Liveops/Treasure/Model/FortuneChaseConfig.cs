namespace Kestrane.Tolvik;

/// <summary>The server's settings for an event with buried treasures.</summary>
public sealed class FortuneChaseConfig : LiveopsStructure
{
    /// <summary>The board: sand, balloons or rock.</summary>
    public string game_type = "";

    /// <summary>The server's name for the match.</summary>
    public string minigame_id = "";
    public bool hide_close_button;
    public bool entry_popup_show_progress_bar, entry_popup_show_grand_prize;
    public bool entry_popup_show_chain_index, entry_popup_show_grand_prize_chain_index;
    public PrizeBundle prize_bundle, backup_prize_bundle;
    public string grand_prize_vc_multipliers_id = "";
}
