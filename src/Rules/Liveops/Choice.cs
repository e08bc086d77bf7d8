namespace Kestrane.Tolvik;

/// <summary>A possible result of a guess, and the result that the server has drawn for the next one.</summary>
public sealed class Choice : IPrizeBundleSet
{
    public const string WIN = "win", LOSS = "loose";

    public string choice_type { get; set; } = "";
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>The probability of the choice, as a share.</summary>
    public double possibility { get; set; }

    public bool IsWin() => choice_type == WIN;
}
