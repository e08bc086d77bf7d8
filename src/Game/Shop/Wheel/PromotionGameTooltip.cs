namespace Kestrane.Ombrix;

/// <summary>A prize that may be a ticket; a press on it then shows the prizes of its game. A card pack shows its number of cards.</summary>
public sealed class PromotionGameTooltip : PrizeCard
{
    private const string TICKET = "1 spin";

    private static readonly ConditionalWeakTable<GameHost, SceneEvent<string, Transform>> ofGames = [];

    /// <summary>Visible only on tickets.</summary>
    [SceneData] internal Button tooltipButton = null!;

    private string? gameId;

    /// <summary>Raised with the game's id, and the place that was pressed.</summary>
    public static SceneEvent<string, Transform> OnTooltipOpen(GameHost game) => ofGames.GetOrCreateValue(game);

    public override void Created()
    {
        base.Created();
        tooltipButton.OnClick.Add(SetupPopup);
    }

    public override async Task Render(object? value)
    {
        var prize = value as IReadOnlyDictionary<string, object?>;
        gameId = prize?.GetValueOrDefault("GameId") as string;
        tooltipButton.SceneObject.SetActive(!string.IsNullOrEmpty(gameId));
        await base.Render(value);
        if (tooltipButton.SceneObject.IsActive)
            card.txt!.textEl!.Text = TICKET;
        else if (prize?.GetValueOrDefault("Weight") is > 0 and int cards)
            card.txt!.textEl!.Text = cards == 1 ? "1 card" : $"{cards} cards";
    }

    private void SetupPopup()
    {
        if (!string.IsNullOrEmpty(gameId))
            OnTooltipOpen(Host).Raise(gameId, Transform);
    }
}
