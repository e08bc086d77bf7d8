namespace Kestrane.Ombrix;

/// <summary>
/// Shows details about a pressed prize: the content of a gift or of a plate with room for one, and the use of a pack, a ticket or a
/// booster. A ticket for a wheel shows the wheel. Prizes without details take no presses.
/// </summary>
public sealed class PrizeTooltip : Component
{
    private static readonly ConditionalWeakTable<GameHost, SceneEvent<string>> ofGames = [];

    /// <summary>Only shows the wheels behind tickets. In a list that is a bubble itself, a second bubble would have no place.</summary>
    [SceneData] internal bool isForWheels;

    private Dictionary<string, object?>? data;
    private Button? touch;
    private Tooltip? bubble;

    /// <summary>Raised with the address of the page that a button in a bubble opens.</summary>
    public static SceneEvent<string> OnLink(GameHost game) => ofGames.GetOrCreateValue(game);

    /// <param name="data">The data for <see cref="Tooltip.Render"/>; null for a prize without details.</param>
    /// <param name="takesPresses">False if only other views open the tooltip.</param>
    public void Render(Dictionary<string, object?>? data, bool takesPresses = true)
    {
        if (isForWheels && (data == null || FindWheel(data) == null))
            data = null;
        this.data = data;
        takesPresses &= data != null;
        if (takesPresses && touch == null)
        {
            touch = this.Area().Fill().With<Button>();
            touch.OnClick.Add(Open);
            touch.OnClick.Add(touch.Sound("tap").Play);
        }

        touch?.SceneObject.SetActive(takesPresses);
    }

    public void Open()
    {
        if (data == null)
            return;

        if (FindWheel(data) is { } game)
        {
            PromotionGameTooltip.OnTooltipOpen(Host).Raise(game, Transform);
            return;
        }

        if (bubble == null)
        {
            bubble = this.Add(new TooltipLayout()).Hidden();
            bubble.urlButton!.OnRedirect.Add(OnLink(Host).Raise);
        }

        bubble.PointAt(this);
        bubble.Render(data).Forget("Showing a prize's tooltip");
        bubble.Show();
    }

    public void ReleaseImages() => bubble?.ReleaseImages();

    /// <summary>The game's id, if the prize is a ticket, or if the only prize on a plate is one.</summary>
    private static string? FindWheel(IReadOnlyDictionary<string, object?> data) =>
        data.GetValueOrDefault("GameId") is string { Length: > 0 } game ? game
            : data.GetValueOrDefault("prizes") is IReadOnlyDictionary<string, object?> { Count: 1 } prizes
                && prizes.Values.First() is IReadOnlyDictionary<string, object?> only ? only.GetValueOrDefault("GameId") as string : null;
}
