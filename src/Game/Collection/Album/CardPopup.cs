namespace Kestrane.Ombrix;

/// <summary>Shows a card large for a moment, when the player presses it in a list of prizes.</summary>
public sealed class CardPopup : PopUp
{
    private const float FLIGHT_SECONDS = 0.3f, SMALLEST = 0.2f;

    [SceneData] internal CardItem cardItem = null!;

    /// <summary>Seconds before the card closes by itself.</summary>
    [SceneData] internal float closeDelay = 3f;

    private int flights;

    public Task Render(IReadOnlyDictionary<string, object?> cardData)
    {
        Task drawing = cardItem.RenderCard(cardData, overrideCountCheck: true);
        cardItem.MarkAsNeeded(cardData);
        return drawing;
    }

    /// <summary>Moves the card from its place to the middle of the screen. Completes when the card has closed.</summary>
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

        // The popup may have been opened again in the meantime.
        if (flight == flights)
            Close();
    }

    public override void Disabled()
    {
        base.Disabled();
        flights++;
    }
}
