namespace Kestrane.Ombrix;

/// <summary>A raid's screen. It shows and reports; that it comes, that somebody else is found, and that it goes is up to others.</summary>
public abstract class MiniGame : Component
{
    /// <summary>Seconds until the bet comes down on the prize, and then a booster.</summary>
    [SceneData] internal float multiplyPrizeDelay = 0.9f, beforeBoosterDelay = 0.9f;

    /// <summary>What the raid has brought.</summary>
    [SceneData] internal Loot score = null!;

    /// <summary>The player has seen everything, and wants back to the board. The first time counts.</summary>
    public readonly SceneEvent OnComplete = new();

    /// <summary>
    /// Somebody else has to be raided: the player with that id, or anybody when it is empty. The screen is rendered again with them,
    /// or goes when there is nobody.
    /// </summary>
    public readonly SceneEvent<string> OnMatchRefresh = new();

    /// <summary>They lie over the screen.</summary>
    public Popups popUps { get; internal set; } = null!;

    /// <summary>Behind clouds, until it ends; also each time that somebody else was found.</summary>
    public abstract Task RenderUI(ISocial game);

    /// <summary>Makes of the coins for a bet of 1 what the player gets. Ends when it can be read.</summary>
    protected async Task PrizeCounterFinish(ISocial game)
    {
        if (game.Terms.Bet > 1)
            await Multiply(game.Terms.Bet, multiplyPrizeDelay);
        if (game.Terms.Multiplier > 1)
            await Multiply(game.Terms.Multiplier, beforeBoosterDelay);
    }

    private async Task Multiply(int factor, float delay)
    {
        await Clock.GameDelay(delay, UntilDestroyed);
        await score.Multiply(factor);
    }
}
