namespace Kestrane.Tolvik;

/// <summary>A possible result of a guess. The server also sends the drawn result in this form.</summary>
public sealed class Choice : IPrizeBundleSet
{
    public const string WIN = "win", LOSS = "loose";

    public string choice_type { get; set; } = "";
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>The probability of the choice, from 0 to 1.</summary>
    public double possibility { get; set; }

    public bool IsWin() => choice_type == WIN;
}
