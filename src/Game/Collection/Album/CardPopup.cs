namespace Kestrane.Ombrix;

/// <summary>A card that was pressed where it is to be won: large for a moment.</summary>
public sealed class CardPopup : PopUp
{
    private const float FLIGHT_SECONDS = 0.3f, SMALLEST = 0.2f;

    [SceneData] internal CardItem cardItem = null!;

    /// <summary>Seconds that it stays when it has arrived.</summary>
    [SceneData] internal float closeDelay = 3f;

    private int flights;

    public Task Render(IReadOnlyDictionary<string, object?> cardData)
    {
        Task drawing = cardItem.RenderCard(cardData, overrideCountCheck: true);
        cardItem.SetNewBadgeActive(cardData.Number("count") == 0);
        return drawing;
    }

    /// <summary>From there to the middle of the screen. Ends when it is over.</summary>
    public async Task MoveAvatar(Transform origin)
    {
        int flight = ++flights;
        Vector3 start = cardItem.Transform.Parent!.ToLocal(origin.Position);
        await cardItem.Animate(FLIGHT_SECONDS, t =>
        {
            cardItem.Rect.AnchoredPosition = new Vector2(start.X, start.Y) * (1f - t);
            cardItem.SetScale(float.Lerp(SMALLEST, 1f, t));
        }, Curve.OutBack);
        await Clock.GameDelay(closeDelay, UntilDestroyed);

        // It may be another showing by now.
        if (flight == flights)
            Close();
    }

    public override void Disabled()
    {
        base.Disabled();
        flights++;
    }
}
