/*
 * Draws one toy of the map by its distance from the current one. PinataMap calls Render when it
 * fills the item and Place when the current toy changes; the item itself remembers no index.
 */
namespace Kestrane.Ombrix;

internal sealed class PinataMapItem : Component
{
    private const float HERE = 1.12f, AHEAD = 0.9f;
    private static readonly Color far = new(206, 206, 222);

    [SceneData] internal Image plate = null!, tick = null!, crown = null!;

    /// <summary>The prize, shown until the toy is open.</summary>
    [SceneData] internal Rect content = null!;
    [SceneData] internal PrizePanel prize = null!;
    [SceneData] internal Button touch = null!;

    /// <param name="place">The distance from the current toy; negative for open ones.</param>
    public void Render(IReadOnlyDictionary<string, object?> prizes, int place, bool isLast)
    {
        prize.Render(prizes).Forget("Showing the prizes of a pinata");
        crown.SceneObject.SetActive(isLast);
        Place(place);
    }

    /// <summary>
    /// With toy 2 as the current one, toy 1 gets -1 and is ticked, and toy 3 gets 1 and is tinted.
    /// </summary>
    public void Place(int place)
    {
        plate.Color = place > 0 ? far : Color.White;
        plate.SetScale(place == 0 ? HERE : AHEAD);
        Tick(place < 0);
    }

    /// <summary>
    /// Ticks the toy while it is still the current one, whose place of 0 wouldn't do so.
    /// </summary>
    public void Complete()
    {
        Tick(isOpen: true);
        tick.PopIn();
        plate.Beat();
    }

    private void Tick(bool isOpen)
    {
        content.SceneObject.SetActive(!isOpen);
        tick.SceneObject.SetActive(isOpen);
    }
}
