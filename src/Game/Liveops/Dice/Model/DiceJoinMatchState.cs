namespace Kestrane.Tolvik;

/// <summary>The state in which a visit begins.</summary>
public sealed class DiceJoinMatchState
{
    public int location { get; set; }
    public bool is_golden_board { get; set; }

    /// <summary>The scores by currency. The berries are those of the current board.</summary>
    public Dictionary<string, int> gae_scores { get; set; } = [];
    public BoardConfig board_config { get; set; } = new();
}
