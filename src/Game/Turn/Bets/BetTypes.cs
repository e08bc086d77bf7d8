namespace Kestrane.Ombrix;

/// <summary>The looks of a bet, with the numbers of <see cref="Tolvik.BetType"/>.</summary>
public enum BetTypes
{
    none,
    regular,
    mid,
    super,
    boosted
}
