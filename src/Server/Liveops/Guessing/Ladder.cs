using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>How far somebody is in a game of guesses. What comes of a guess is drawn before it; only what is asked next shows that she has guessed.</summary>
/// <param name="Losses">Wrong guesses at this level.</param>
/// <param name="Drawn">What comes of the next guess. Nothing before the first one.</param>
internal sealed record Ladder(int Level = 0, int Losses = 0, Choice? Drawn = null)
{
    /// <summary>Hers, whatever comes.</summary>
    public List<PrizeBundle> Won { get; init; } = [];

    /// <summary>A right guess brings its prize and leads on.</summary>
    public Ladder GoOn(IPrizeCatalog prizes) => Take(prizes) with { Level = Level + 1, Losses = 0, Drawn = null };

    /// <summary>Another guess at the same place.</summary>
    public Ladder TryAgain(IPrizeCatalog prizes) => Take(prizes) with { Losses = Losses + 1, Drawn = null };

    private Ladder Take(IPrizeCatalog prizes)
    {
        PrizeBundle prize = Drawn == null ? default : prizes.GetValidPrizeBundle(Drawn);
        return prize.IsEmpty() ? this : this with { Won = [.. Won, prize] };
    }
}
