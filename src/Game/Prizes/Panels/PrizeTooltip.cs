namespace Kestrane.Ombrix;

/// <summary>
/// Says more of a prize when it is pressed: what is in a gift or behind a plate with room for one, and what a pack, a ticket or a booster
/// is good for. What speaks for itself takes no presses.
/// </summary>
public sealed class PrizeTooltip : Component
{
    private static readonly ConditionalWeakTable<GameHost, SceneEvent<string>> ofGames = [];

    private Dictionary<string, object?>? data;
    private Button? touch;
    private Tooltip? bubble;

    /// <summary>A bubble's button wants to show the page of that address.</summary>
    public static SceneEvent<string> OnLink(GameHost game) => ofGames.GetOrCreateValue(game);

    /// <param name="data">As <see cref="Tooltip.Render"/> takes them; null for what has nothing to say.</param>
    /// <param name="takesPresses">Off: it is only opened by others.</param>
    public void Render(Dictionary<string, object?>? data, bool takesPresses = true)
    {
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
}
