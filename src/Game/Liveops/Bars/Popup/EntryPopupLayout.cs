using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>
/// The entry popup of an event: a picture with the event's bar at its lower edge, two short sentences, and one button. Derived classes set the
/// colour and the texts, and add to the picture.
/// </summary>
internal abstract class EntryPopupLayout<TPopup> : PopupLayout<TPopup> where TPopup : GaePopup, new()
{
    protected const float PICTURE_WIDTH = 852f, PICTURE_HEIGHT = 500f;

    /// <summary>How much deeper the sea is below a bar, and how far it lies from the lower edge.</summary>
    private const float SEA_DEPTH = 216f, BAR_MARGIN = 44f, BAR_WIDTH = 764f;

    /// <summary>The scale of the things in the picture.</summary>
    private const float GROWTH = 1.22f;
    private static readonly Color beams = new(255, 255, 255, 120), glow = new(255, 250, 224, 240);

    protected override float Width => 980f;

    /// <summary>For events to which the server gives no title.</summary>
    protected abstract string Title { get; }

    /// <summary>
    /// The first sentence says what the player does in the event, the second what this brings or needs. Where it is null, the event's content
    /// says what brings the tools.
    /// </summary>
    protected abstract (string Goal, string? More) Words { get; }
    protected virtual string PlayText => "Let's go!";

    /// <summary>The colour of the ribbon and the bar: an event's name, such as "Trail".</summary>
    protected virtual string Dye => "";

    /// <summary>The picture of the points, unless the event brings its own.</summary>
    protected virtual string Sign => "star";

    /// <summary>False for events without a bar on the board.</summary>
    protected virtual bool HasBar => true;

    /// <summary>Lists what brings points, for players who ask for it.</summary>
    protected virtual bool HasTable => false;

    /// <summary>Adds the things in front of the light, and the grand prize among them. The main one has the id "popup_image".</summary>
    protected abstract void AddPicture(Rect scene);

    protected override void Build(Rect panel, TPopup popup)
    {
        popup.title = panel.Ribbon(Title, "ribbon" + Dye);
        AddScene(panel, popup);
        Rect words = panel.Column(gap: 8f);
        popup.goal = words.Text(Words.Goal, Look.Strong with { Size = 46f });
        Label more = words.Text(Words.More ?? new EventTools().more, Look.Body);
        popup.source = Words.More == null ? more : null;
        if (HasTable)
            popup.gaeRewardsTable = panel.Add(new GaeRewardsTableLayout(PICTURE_WIDTH));
        popup.play = panel.MainButton(PlayText, Look.Green).Breathes();
    }

    private void AddScene(Rect panel, TPopup popup)
    {
        float depth = HasBar ? SEA_DEPTH : 0f;
        popup.page = AddSea(panel.Framed(PICTURE_WIDTH, PICTURE_HEIGHT + depth, out Image card), depth);
        Rect scene = card.Area().Sized(PICTURE_WIDTH, PICTURE_HEIGHT).At(Spot.Top);
        Rect things = scene.Area().Sized(PICTURE_WIDTH / GROWTH, PICTURE_HEIGHT / GROWTH).At(Spot.Middle);
        things.SetScale(GROWTH);
        AddPicture(things);

        Rect phases = scene.Chip().At(Spot.TopLeft, 16f, 16f).Hidden();
        popup.progressCounterPanel = phases.With<ProgressCounterPanel>();
        popup.progressCounterPanel.phaseProgressText = phases.Text("", Look.Caption);
        popup.popupTimer = scene.Countdown().At(Spot.Top, y: -10f);

        popup.grandPrizePanel = AddGrandPrize(scene).Hidden();
        if (HasBar)
            popup.gaeBar = card.Add(new GaeBarLayout(Dye.Length > 0 ? Dye : "Gold", Sign, BAR_WIDTH, isFlat: false, isLarge: true))
                .At(Spot.Bottom, y: BAR_MARGIN);
    }

    /// <summary>Adds the sea, which is the same for all events, under a sky in the event's colour, which it returns.</summary>
    private Image AddSea(Rect view, float depth)
    {
        Image sky = view.Image(Dye.Length > 0 ? "page" + Dye : "sky").Fill(-40f).PictureId("popup_scene");
        view.Image("rays").Sized(1300f, 1300f).At(Spot.Middle, y: depth / 2f).Turns().Color = beams;
        view.Image("cloud").Sized(230f, 115f).At(Spot.TopLeft, 14f, 56f).KeepsAspect = true;
        view.Image("cloud").Sized(170f, 85f).At(Spot.TopRight, 24f, 84f).KeepsAspect = true;
        view.Image("waves").Sized(1500f, 350f).At(Spot.Bottom, y: depth - 230f);
        return sky;
    }

    /// <summary>Adds the grand prize to the middle of the picture, for events that have one.</summary>
    protected virtual EntryPopupGrandPrizePanel AddGrandPrize(Rect scene)
    {
        EntryPopupGrandPrizePanel grand = scene.Area().Sized(330f, PICTURE_HEIGHT).At(Spot.Middle, y: 44f).With<EntryPopupGrandPrizePanel>();
        Image light = grand.Image("glow").Sized(620f, 460f).At(Spot.Middle);
        (light.Color, light.IgnoresPresses) = (glow, true);

        // Wider prizes would cover the things beside them.
        grand.prizePanel = grand.PrizesWithin(220f, 495f);

        Rect phase = grand.Chip().At(Spot.Bottom, y: 24f).Hidden();
        (grand.phaseHeader, grand.phaseProgressText, grand.phaseTextFormat) = (phase, phase.Text("", Look.Caption), "Prize of part {0}");
        return grand;
    }
}
