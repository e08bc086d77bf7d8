namespace Kestrane.Ombrix;

/// <summary>Full-screen backgrounds in the colour of an event or a card set: "Dice", "Set6".</summary>
internal static class Pages
{
    /// <summary>A margin for windows that are larger than the canvas.</summary>
    private const float BEYOND = 100f;
    private const float THING_SIZE = 150f;
    private const int COLUMNS = 5, ROWS = 8;
    private const float PITCH = 300f;
    private const float TURN = 47f;

    /// <summary>The widest canvas. On narrower ones, the rims lie outside the window.</summary>
    private const float WIDEST = 1440f;
    private const float RIM_WIDTH = 48f, RIM_HEIGHT = 2600f;

    private static readonly Color hint = new(0, 0, 0, 14);

    /// <param name="things">Pictures that are scattered faintly over the page.</param>
    public static Image Page(this Component screen, string dye, params IReadOnlyList<string> things)
    {
        // Other pages may lie beside this one, so the background is clipped.
        Rect window = screen.Area().Fill();
        window.With<Mask>();
        Image page = window.Paper(dye, things);
        AddRims(window);
        return page;
    }

    /// <summary>The same for a popup, which hides all that lies beside the page in wide windows, too.</summary>
    public static Rect WholePage(this Component screen, string dye, params IReadOnlyList<string> things)
    {
        Rect page = screen.Area().Fill();
        page.Area().Fill(Panels.BEYOND).With<Curtain>();
        page.Paper(dye, things);
        return page;
    }

    private static Image Paper(this Component window, string dye, IReadOnlyList<string> things)
    {
        Image page = window.Image($"page{dye}").Fill(-BEYOND).PictureId("page_background");
        foreach (int side in (int[])[-2, -1, 1, 2])
        {
            // In wide windows, mirrored copies continue the picture seamlessly.
            Image beside = page.Image($"page{dye}").Fill().PictureId("page_background");
            (beside.Rect.AnchorMin, beside.Rect.AnchorMax) = (new Vector2(side, 0f), new Vector2(side + 1f, 1f));
            beside.Transform.LocalScale = new Vector3(side % 2 == 0 ? 1f : -1f, 1f, 1f);
        }

        for (int i = 0; i < COLUMNS * ROWS && things.Count > 0; i++)
        {
            (int column, int row) = (i % COLUMNS, i / COLUMNS);
            Image thing = page.Image(things[i * 5 % things.Count]).Sized(THING_SIZE, THING_SIZE)
                .At(Spot.Top, (column - COLUMNS / 2 + row % 2 * 0.5f) * PITCH, 120f + row * PITCH);
            thing.Color = hint;
            thing.Transform.LocalAngles = new Vector3(0f, 0f, i * TURN);
        }

        return page;
    }

    /// <summary>Rims that make the page look like a board on the sea in wide windows.</summary>
    private static void AddRims(Rect window)
    {
        foreach (int side in (int[])[-1, 1])
        {
            Image rim = window.Image("pageRim").Sized(RIM_WIDTH, RIM_HEIGHT).At(Spot.Middle, side * (WIDEST - RIM_WIDTH) / 2f);
            rim.Transform.LocalScale = new Vector3(-side, 1f, 1f);
            rim.IgnoresPresses = true;
        }
    }

    /// <summary>An area along the top of a page that ends at its rims, for what hangs between them.</summary>
    public static Rect BetweenRims(this Component screen, float top, float height)
    {
        Rect place = screen.Area().Sized(WIDEST, height).At(Spot.Top, y: top);
        place.With<Mask>();
        return place;
    }

    public static Image Banner(this Component parent, string title, string picture = "ribbon", float width = 760f) =>
        parent.Banner(title, picture, width, out _);

    /// <param name="words">The title, for views that change it.</param>
    public static Image Banner(this Component parent, string title, string picture, float width, out Label words)
    {
        Image ribbon = parent.Image(picture).Sized(width, 184f).PictureId("popup_ribbon").AsRibbon();
        words = ribbon.Text(title, picture == "ribbon" ? Look.Title : Look.TitleOnColor).Fill(new(96f, 12f, 96f, 54f));
        return ribbon;
    }
}
