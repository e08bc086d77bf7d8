using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>How far a player is in a game of guesses.</summary>
/// <param name="Losses">Wrong guesses at this level.</param>
/// <param name="Drawn">The result of the last guess; null before the first one of a level.</param>
/// <param name="IsLost">The last guess was wrong, and takes everything unless the player guesses again.</param>
internal sealed record Ladder(int Level = 0, int Losses = 0, Choice? Drawn = null, bool IsLost = false)
{
    /// <summary>Prizes that a wrong guess can't take any more.</summary>
    public List<PrizeBundle> Won { get; init; } = [];

    /// <summary>A right guess brings its prize and leads on.</summary>
    public Ladder GoOn(IPrizeCatalog prizes) => Take(prizes) with { Level = Level + 1, Losses = 0, Drawn = null, IsLost = false };

    /// <summary>Starts another guess at the same level.</summary>
    public Ladder TryAgain(IPrizeCatalog prizes) => Take(prizes) with { Losses = Losses + 1, Drawn = null, IsLost = false };

    private Ladder Take(IPrizeCatalog prizes)
    {
        PrizeBundle prize = Drawn == null ? default : prizes.GetValidPrizeBundle(Drawn);
        return prize.IsEmpty() ? this : this with { Won = [.. Won, prize] };
    }
}
