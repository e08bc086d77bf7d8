namespace Kestrane.Ombrix;

/// <summary>The building blocks of screens and popups.</summary>
internal static class Panels
{
    public const float POPUP_WIDTH = 920f;

    /// <summary>A margin that makes a picture cover the window, even if it is larger than the canvas.</summary>
    public const float BEYOND = -3000f;
    private const float BUTTON_HEIGHT = 136f;
    private const float MAIN_BUTTON_WIDTH = 460f;
    private const float SMALL_BUTTON_HEIGHT = 112f;

    /// <summary>White light wouldn't be visible on cream.</summary>
    private static readonly Color sunlight = new(255, 190, 50, 210), beams = new(255, 196, 66, 200);
    private static readonly Color shadow = new(136, 74, 16, 200);
    private static readonly Color halo = new(84, 186, 255, 220), stageBeams = new(255, 255, 255, 125), core = new(255, 234, 168, 235);

    /// <summary>Darkens everything behind a view, and blocks presses there.</summary>
    public static Image Shade(this Component parent) => parent.Image("shade").Fill(BEYOND);

    /// <summary>The cream panel of a popup. Its content is laid out from top to bottom.</summary>
    public static Rect Panel(this Component parent, float width = POPUP_WIDTH) =>
        parent.Column(gap: 28f, padding: new(64f, 112f, 64f, 72f)).Sized(width).Background("panel");

    /// <summary>An area that grows with its content up to a height, and then scrolls. Returns the content.</summary>
    public static Rect ScrollUpTo(this Component parent, float width, float mostHeight)
    {
        ScrollView view = parent.Scroll().Sized(width, 0f);
        SoftEdges.AddTo(view);
        GrowingView size = view.With<GrowingView>();
        (size.view, size.mostHeight) = (view, mostHeight);
        return view.Content;
    }

    /// <summary>The title of a panel, over its upper edge.</summary>
    public static Label Ribbon(this Rect panel, string title, string picture = "ribbon") =>
        panel.Image(picture).Sized(panel.Size.X * 0.78f, 176f).At(Spot.Top, y: -84f).PictureId("popup_ribbon").AsRibbon()
            .Text(title, picture == "ribbon" ? Look.Heading : Look.HeadingOnColor).Fill(new(96f, 12f, 96f, 52f));

    /// <summary>Hands the ribbon over to its popup, which can then be dyed. Pages have ribbons, too.</summary>
    public static Image AsRibbon(this Image ribbon)
    {
        if (ribbon.SceneObject.GetAbove<PopUp>() is { ribbon: null } popup)
            popup.ribbon = ribbon;
        return ribbon;
    }

    /// <summary>Colours a popup that several events share for the current one.</summary>
    public static void Dye(this PopUp popup, string dye) => popup.ribbon!.Picture = popup.Host.Assets.GetPicture("ribbon" + dye);

    /// <summary>Body text that can be changed each time the popup opens.</summary>
    public static TextHolder Words(this Component parent, string text = "", TextStyle? style = null)
    {
        Label label = parent.Text(text, style ?? Look.Body);
        TextHolder words = label.With<TextHolder>();
        words.textEl = label;
        return words;
    }

    /// <summary>A hidden bubble with a few words. The next press anywhere closes it.</summary>
    public static Tooltip Bubble(this Component parent, string words, float width)
    {
        Rect bubble = parent.Row(padding: new(36f, 20f, 36f, 34f)).Background("tooltip").PopsIn().Hidden();
        bubble.Text(words, Look.Strong).Sized(width);
        return bubble.With<Tooltip>();
    }

    public static Rect Point(this Rect panel, string picture, string text) => panel.Point(picture, text, out _);

    /// <param name="image">The row's picture, for which the content may choose another one.</param>
    public static Rect Point(this Rect panel, string picture, string text, out Image image) => panel.Point(picture, text, out image, out _);

    /// <param name="words">The row's text, which can be changed each time the popup opens.</param>
    public static Rect Point(this Rect panel, string picture, string text, out Image image, out TextHolder words)
    {
        const float WIDTH = 792f, SIZE = 132f;
        Rect line = panel.Row(gap: 28f, padding: new(24f, 15f, 24f, 21f)).Sized(WIDTH).Background("row");
        image = line.Image(picture).Sized(SIZE, SIZE);
        image.KeepsAspect = true;
        words = line.Words(text, Look.Body with { Align = Spot.Left }).Sized(WIDTH - SIZE - 96f).Grow();
        return line;
    }

    public static Button MainButton(this Component parent, string text, ButtonStyle style) =>
        parent.Button(text, style).Sized(MAIN_BUTTON_WIDTH, BUTTON_HEIGHT);

    public static Button SmallButton(this Component parent, string text, ButtonStyle style, float width = 260f) =>
        parent.Button(text, style).Sized(width, SMALL_BUTTON_HEIGHT);

    public static Button RoundButton(this Component parent, ButtonStyle style, float size = 112f) =>
        parent.Button("", style).Sized(size, size);

    /// <summary>The main picture of a popup, with light behind it.</summary>
    public static Image Hero(this Component parent, string picture, float size = 380f)
    {
        Rect place = parent.Area().Sized(size * 1.3f, size);
        place.Sunlight(size);

        // A shadow on the ground gives it weight.
        Image ground = place.Image("glow").Sized(size * 0.95f, size * 0.2f).At(Spot.Middle, y: size * -0.47f);
        (ground.Color, ground.IgnoresPresses) = (shadow, true);
        return place.Image(picture).Sized(size, size).At(Spot.Middle).PictureId("popup_image");
    }

    /// <summary>Light behind prizes on a dark stage.</summary>
    /// <param name="around">The light further out, in the stage's own colour: gold would look dull on the shade's blue.</param>
    public static Rect StageLight(this Component parent, float size, Color? around = null)
    {
        Rect light = parent.Area().At(Spot.Middle);
        light.Image("glow").Sized(size, size).At(Spot.Middle).Color = around ?? halo;
        light.Image("rays").Sized(size, size).At(Spot.Middle).Turns().Color = stageBeams;
        light.Image("glow").Sized(size * 0.6f, size * 0.6f).At(Spot.Middle).Color = core;
        foreach (Image each in light.SceneObject.GetAllBelow<Image>())
            each.IgnoresPresses = true;
        return light;
    }

    /// <summary>Golden light around the middle, for an element of the given size.</summary>
    public static void Sunlight(this Component parent, float size)
    {
        Image light = parent.Image("glow").Sized(size * 1.8f, size * 1.5f).At(Spot.Middle);
        Image rays = parent.Image("rays").Sized(size * 1.7f, size * 1.7f).At(Spot.Middle).Turns();
        (light.Color, rays.Color) = (sunlight, beams);
        light.IgnoresPresses = rays.IgnoresPresses = true;
    }

    /// <summary>A picture made of several things, in a frame. Returns the area behind the frame; what is added to the frame lies on top.</summary>
    public static Rect Framed(this Component parent, float width, float height, out Image frame)
    {
        Rect place = parent.Area().Sized(width, height);
        Rect view = place.Area().Fill(new(13f, 13f, 13f, 21f));
        view.With<Mask>();
        frame = place.Image("pictureFrame").Fill();
        frame.IgnoresPresses = true;
        return view;
    }

    /// <summary>A light tile for lists and choices.</summary>
    public static Rect Card(this Component parent, float width = 0f, float height = 0f, string picture = "card") =>
        parent.Column(gap: 8f, padding: 20f).Sized(width, height).Background(picture);
}
