namespace Kestrane.Tolvik;

/// <summary>What the server says of an event with buried treasures.</summary>
public sealed class FortuneChaseConfig : LiveopsStructure
{
    /// <summary>Which board is played: sand, balloons or rock.</summary>
    public string game_type = "";

    /// <summary>By which the server knows the match.</summary>
    public string minigame_id = "";
    public bool hide_close_button;
    public bool entry_popup_show_progress_bar, entry_popup_show_grand_prize;
    public bool entry_popup_show_chain_index, entry_popup_show_grand_prize_chain_index;
    public PrizeBundle prize_bundle, backup_prize_bundle;
    public string grand_prize_vc_multipliers_id = "";
}
