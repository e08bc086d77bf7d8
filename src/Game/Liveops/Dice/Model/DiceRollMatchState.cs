namespace Kestrane.Tolvik;

/// <summary>The server's answer to a throw.</summary>
public sealed class DiceRollMatchState
{
    public int location { get; set; }
    public BundleSet? reward { get; set; }

    /// <summary>The tiles after the throw.</summary>
    public BoardConfig board_config { get; set; } = new();
    public bool board_completed { get; set; }
}
