namespace Kestrane.Ombrix;

/// <summary>
/// Where features put what players press or follow beside the game itself. What runs out lies on the left, what is the player's own
/// on the right. Each place has room for one at a time; several that never run together share it.
/// </summary>
/// <param name="Tab">The page that it belongs to.</param>
/// <param name="X">From the named edge of the page, and so is the other.</param>
public sealed record Place(string Tab, Spot Spot, float X, float Y)
{
    /// <summary>Below the balances.</summary>
    private const float FIRST = 176f;

    /// <summary>From one sticker to the next.</summary>
    private const float STEP = 184f;
    private const float EDGE = 8f;

    /// <summary>600 x 104, for missions.</summary>
    public static readonly Place Bar = OnBoard(Spot.Top, 0f, FIRST);

    /// <summary>Below the bar. Two boosters, and what the bar gives beyond its prizes.</summary>
    public static readonly Place Boosters = OnBoard(Spot.Top, -200f, 288f);
    public static readonly Place ExtraReward = OnBoard(Spot.Top, 200f, 288f);

    /// <summary>640 x 96, below the character: clear of what is said about its bridge, and of the next pillar's prize.</summary>
    public static readonly Place Toast = OnBoard(Spot.BottomLeft, 28f, 510f);

    /// <summary>The adventure, the contest, and the market's next offer.</summary>
    public static readonly Place Left1 = OnBoard(Spot.TopLeft, EDGE, FIRST);
    public static readonly Place Left2 = OnBoard(Spot.TopLeft, EDGE, FIRST + STEP);
    public static readonly Place Left3 = OnBoard(Spot.TopLeft, EDGE, FIRST + 2f * STEP);

    /// <summary>The season pass, the missions of the day, an offer, and the loyalty program.</summary>
    public static readonly Place Right1 = OnBoard(Spot.TopRight, EDGE, FIRST);
    public static readonly Place Right2 = OnBoard(Spot.TopRight, EDGE, FIRST + STEP);
    public static readonly Place Right3 = OnBoard(Spot.TopRight, EDGE, FIRST + 2f * STEP);
    public static readonly Place Right4 = OnBoard(Spot.TopRight, EDGE, FIRST + 3f * STEP);

    /// <summary>Above auto-play, for what helps who has run out of steps.</summary>
    public static readonly Place Help = OnBoard(Spot.BottomLeft, EDGE, 322f);

    /// <summary>1016 x 600, over the badges: whoever opens there has to come to the front.</summary>
    public static readonly Place Panel = OnBoard(Spot.Top, 0f, 288f);

    /// <summary>840 x 96, for what the next levels bring.</summary>
    public static readonly Place IslandBar = OnIsland(Spot.Top, 0f, 304f);
    public static readonly Place IslandLeft = OnIsland(Spot.TopLeft, EDGE, 424f);
    public static readonly Place IslandRight1 = OnIsland(Spot.TopRight, EDGE, 424f);
    public static readonly Place IslandRight2 = OnIsland(Spot.TopRight, EDGE, 424f + STEP);

    private static Place OnBoard(Spot spot, float x, float y) => new(MenuTabConstants.GAME_TAB_NAME, spot, x, y);
    private static Place OnIsland(Spot spot, float x, float y) => new(MenuTabConstants.ISLAND_TAB_NAME, spot, x, y);
}

internal static class Places
{
    public static T At<T>(this T view, Place place) where T : Component => view.At(place.Spot, place.X, place.Y);
}
