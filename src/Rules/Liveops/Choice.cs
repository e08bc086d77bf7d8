namespace Kestrane.Tolvik;

/// <summary>What can come of a guess, and what the server has drawn for the next one.</summary>
public sealed class Choice : IPrizeBundleSet
{
    public const string WIN = "win", LOSS = "loose";

    public string choice_type { get; set; } = "";
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>How likely it is, as a share.</summary>
    public double possibility { get; set; }

    public bool IsWin() => choice_type == WIN;
}
