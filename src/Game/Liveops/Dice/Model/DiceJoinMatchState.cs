namespace Kestrane.Tolvik;

/// <summary>Where a visit begins.</summary>
public sealed class DiceJoinMatchState
{
    public int location { get; set; }
    public bool is_golden_board { get; set; }

    /// <summary>By currency: the berries are those of the present board.</summary>
    public Dictionary<string, int> gae_scores { get; set; } = [];
    public BoardConfig board_config { get; set; } = new();
}
