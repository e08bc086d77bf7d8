namespace Kestrane.Ombrix;

/// <summary>Shows the prizes of a game that a ticket has opened, and closes by itself when the game is over.</summary>
public abstract class PromotionGamePopup : ButtonPopUp
{
    /// <summary>Seconds from the server's answer until the popup closes, so that the prize can be seen.</summary>
    [SceneData] internal float closeDelay = 5f;

    /// <param name="prizeData">One entry for each place, as returned by <see cref="Tolvik.CatalogItem.ResolvePrizes"/>.</param>
    public virtual Task Render(
        IReadOnlyList<Dictionary<string, object?>> prizeData, List<Dictionary<string, object?>>? dynamicImages) =>
        Render(dynamicImages, titleText: null, buttonText: null, timer: null);

    public virtual async Task DelayClose()
    {
        await Clock.Delay(closeDelay, UntilDestroyed);
        Close();
    }
}
