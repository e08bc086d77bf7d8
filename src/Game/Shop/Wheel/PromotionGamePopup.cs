namespace Kestrane.Ombrix;

/// <summary>Shows what can be won in a game that a ticket has opened, and closes by itself when the game is over.</summary>
public abstract class PromotionGamePopup : ButtonPopUp
{
    /// <summary>Seconds from the answer on. The prize is to be seen for a moment.</summary>
    [SceneData] internal float closeDelay = 5f;

    /// <param name="prizeData">One for each place, as <see cref="Tolvik.CatalogItem.ResolvePrizes"/> tells it.</param>
    public virtual Task Render(
        IReadOnlyList<Dictionary<string, object?>> prizeData, List<Dictionary<string, object?>>? dynamicImages) =>
        Render(dynamicImages, titleText: null, buttonText: null, timer: null);

    public virtual async Task DelayClose()
    {
        await Clock.Delay(closeDelay, UntilDestroyed);
        Close();
    }
}
