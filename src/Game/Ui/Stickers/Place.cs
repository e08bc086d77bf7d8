namespace Kestrane.Ombrix;

/// <summary>
/// The places around the game where features put their badges and bars. Limited events are on the left, the player's own things on the
/// right. Several badges may have the same place; <see cref="BadgeColumns"/> lays those that are shown together below each other.
/// </summary>
/// <param name="Tab">The page of the main menu.</param>
/// <param name="X">The distance from the named edge, like Y.</param>
public sealed record Place(string Tab, Spot Spot, float X, float Y)
{
    /// <summary>Below the balances.</summary>
    private const float FIRST = 176f;

    /// <summary>The distance from one sticker to the next.</summary>
    internal const float STEP = 184f;
    private const float EDGE = 8f;

    /// <summary>The distance from the top to the lower end of the mission bar and its countdown.</summary>
    public const float BELOW_BAR = 344f;

    /// <summary>600 x 104, for missions.</summary>
    public static readonly Place Bar = OnBoard(Spot.Top, 0f, FIRST);

    /// <summary>Below the bar: two boosters, and the bar's extra reward.</summary>
    public static readonly Place Boosters = OnBoard(Spot.Top, -172f, BELOW_BAR);
    public static readonly Place ExtraReward = OnBoard(Spot.Top, 200f, BELOW_BAR);

    /// <summary>640 x 96, below the character, where it covers neither the messages about the bridge nor the next pillar's prize.</summary>
    public static readonly Place Toast = OnBoard(Spot.BottomLeft, 28f, 510f);

    /// <summary>The same on the page of any tab: beside the board, it is below the balances, which have changed.</summary>
    public static Place ToastOn(string tab) => tab == Toast.Tab ? Toast : new(tab, Spot.TopLeft, 28f, FIRST + 12f);

    /// <summary>For the adventure, the contest, and the market's next offer.</summary>
    public static readonly Place Left1 = OnBoard(Spot.TopLeft, EDGE, FIRST);
    public static readonly Place Left2 = OnBoard(Spot.TopLeft, EDGE, FIRST + STEP);
    public static readonly Place Left3 = OnBoard(Spot.TopLeft, EDGE, FIRST + 2f * STEP);

    /// <summary>For the season pass, the daily missions, an offer, and the loyalty program.</summary>
    public static readonly Place Right1 = OnBoard(Spot.TopRight, EDGE, FIRST);
    public static readonly Place Right2 = OnBoard(Spot.TopRight, EDGE, FIRST + STEP);
    public static readonly Place Right3 = OnBoard(Spot.TopRight, EDGE, FIRST + 2f * STEP);
    public static readonly Place Right4 = OnBoard(Spot.TopRight, EDGE, FIRST + 3f * STEP);

    /// <summary>Above auto-play, for offers that help when steps run out.</summary>
    public static readonly Place Help = OnBoard(Spot.BottomLeft, EDGE, 322f);

    /// <summary>1016 x 600, below the balances, over the badges and the bar. A panel here has to be moved to the front when it opens.</summary>
    public static readonly Place Panel = OnBoard(Spot.Top, 0f, 152f);

    /// <summary>840 x 96, for the rewards of the next levels.</summary>
    public static readonly Place IslandBar = OnIsland(Spot.Top, 0f, 304f);
    public static readonly Place IslandLeft = OnIsland(Spot.TopLeft, EDGE, 424f);
    public static readonly Place IslandRight1 = OnIsland(Spot.TopRight, EDGE, 424f);
    public static readonly Place IslandRight2 = OnIsland(Spot.TopRight, EDGE, 424f + STEP);

    /// <summary>Badges stand at the edges, in columns.</summary>
    internal bool IsInColumn => X == EDGE && Spot is Spot.TopLeft or Spot.TopRight;
    internal Place Below => this with { Y = Y + STEP };

    private static Place OnBoard(Spot spot, float x, float y) => new(MenuTabConstants.GAME_TAB_NAME, spot, x, y);
    private static Place OnIsland(Spot spot, float x, float y) => new(MenuTabConstants.ISLAND_TAB_NAME, spot, x, y);
}

internal static class Places
{
    public static T At<T>(this T view, Place place) where T : Component => view.At(place.Spot, place.X, place.Y);
}
