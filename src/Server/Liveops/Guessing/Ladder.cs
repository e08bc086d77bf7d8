using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A player's progress in a guessing game.</summary>
/// <param name="Losses">Wrong guesses at this level.</param>
/// <param name="Drawn">The result of the last guess; null before the first one of a level.</param>
/// <param name="IsLost">Whether the last guess was wrong, and loses all prizes unless the player guesses again.</param>
internal sealed record Ladder(int Level = 0, int Losses = 0, Choice? Drawn = null, bool IsLost = false)
{
    /// <summary>The prizes so far.</summary>
    public List<PrizeBundle> Won { get; init; } = [];

    /// <summary>Adds the prize of a right guess, and starts the next level.</summary>
    public Ladder GoOn(IPrizeCatalog prizes) => Take(prizes) with { Level = Level + 1, Losses = 0, Drawn = null, IsLost = false };

    /// <summary>Starts another guess at the same level.</summary>
    public Ladder TryAgain(IPrizeCatalog prizes) => Take(prizes) with { Losses = Losses + 1, Drawn = null, IsLost = false };

    private Ladder Take(IPrizeCatalog prizes)
    {
        PrizeBundle prize = Drawn == null ? default : prizes.GetValidPrizeBundle(Drawn);
        return prize.IsEmpty() ? this : this with { Won = [.. Won, prize] };
    }
}
