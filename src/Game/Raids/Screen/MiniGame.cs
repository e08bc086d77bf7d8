namespace Kestrane.Ombrix;

/// <summary>The base of a raid's screen, which only shows the raid and reports presses. The raid's manager opens and closes it.</summary>
public abstract class MiniGame : Component
{
    /// <summary>Seconds before the bet multiplies the prize, and before a booster does.</summary>
    [SceneData] internal float multiplyPrizeDelay = 0.9f, beforeBoosterDelay = 0.9f;

    /// <summary>The coins won so far.</summary>
    [SceneData] internal Loot score = null!;

    /// <summary>Raised when the player wants to return to the board. Only the first call counts.</summary>
    public readonly SceneEvent OnComplete = new();

    /// <summary>
    /// Raised with an opponent's id when another opponent is needed; if it is empty, any will do. The screen is then rendered again, or closed if
    /// there is no opponent.
    /// </summary>
    public readonly SceneEvent<string> OnMatchRefresh = new();

    public Popups popUps { get; internal set; } = null!;

    /// <summary>Renders the raid while clouds cover the screen. Called again for each new opponent.</summary>
    public abstract Task RenderUI(ISocial game);

    /// <summary>Multiplies the coins by the bet and the booster. Completes when the player has had time to read the result.</summary>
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
