namespace Kestrane.Ombrix;

/// <summary>Rows for menus, with a picture, a name and perhaps a switch. The whole row can be pressed.</summary>
internal static class MenuRows
{
    private const float HEIGHT = 116f;
    private const float PICTURE_SIZE = 76f;
    private const float TILE_WIDTH = 139f;
    private const float TRACK_WIDTH = 132f;
    private const float TRACK_HEIGHT = 78f;
    private const float KNOB_SIZE = 76f;
    private const float KNOB_WAY = 27f;
    private const float SLIDE_SECONDS = 0.16f;
    private const float SLIDER_WIDTH = 330f, SLIDER_HEIGHT = 44f, PERCENTAGE_WIDTH = 104f;

    /// <summary>A row that opens something.</summary>
    public static BaseButton Entry(this Component parent, string id, string picture, string text) =>
        parent.Entry<BaseButton>(id, picture, text);

    /// <summary>A small tile with its picture above the name, to be placed side by side.</summary>
    public static BaseButton Tile(this Component parent, string id, string picture, string text)
    {
        Rect tile = parent.Column(gap: 0f, padding: new(6f, 10f, 6f, 18f)).Background("row").Sized(TILE_WIDTH);
        tile.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE);
        tile.Text(text, Look.Strong with { Size = 30f });
        return tile.AsEntry<BaseButton>(id);
    }

    /// <summary>A row with a switch, whose state is stored under its id.</summary>
    public static ToggleButton Switch(this Component parent, string id, string picture, string text, bool isOnAtFirst = true)
    {
        ToggleButton toggle = parent.Entry<ToggleButton>(id, picture, text);
        toggle.InitialState = isOnAtFirst ? 1 : 0;

        Rect track = toggle.Image("switchTrack").Sized(TRACK_WIDTH, TRACK_HEIGHT).Rect;
        CanvasGroup lit = track.Image("switchOn").Fill().With<CanvasGroup>();
        Rect knob = track.Image("switchKnob").Sized(KNOB_SIZE, KNOB_SIZE * 90f / 84f).At(Spot.Middle).Rect;

        Animator animator = toggle.With<Animator>();
        animator.Flag("on", SLIDE_SECONDS, t =>
        {
            lit.Alpha = t;
            knob.AnchoredPosition = new Vector2(float.Lerp(-KNOB_WAY, KNOB_WAY, t), -1f);
        });
        foreach (SceneEvent on in (SceneEvent[])[toggle.InitialStateOn, toggle.OnToggleOn])
            on.Add(() => animator.SetFlag("on", isSet: true));
        foreach (SceneEvent off in (SceneEvent[])[toggle.InitialStateOff, toggle.OnToggleOff])
            off.Add(() => animator.SetFlag("on", isSet: false));

        return toggle;
    }

    /// <summary>A row with a slider from 0 to 1.</summary>
    public static Slider SliderRow(this Component parent, string picture, string text)
    {
        Rect row = parent.Row(gap: 24f, padding: new(24f, 0f, 24f, 8f)).Background("row").Sized(height: HEIGHT);
        row.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE);
        row.Area().Grow().Text(text, Look.Strong).At(Spot.Left);
        Label share = row.Text("", Look.Strong with { Size = 34f }).Sized(PERCENTAGE_WIDTH);
        Slider slider = row.Slider("barTrack", "switchKnob", "barGreen").Sized(SLIDER_WIDTH, SLIDER_HEIGHT);
        slider.Knob!.Sized(KNOB_SIZE, KNOB_SIZE * 90f / 84f);

        SliderPercentage percentage = slider.With<SliderPercentage>();
        (percentage.slider, percentage.percenetageText) = (slider, share.With<TextHolder>());
        (percentage.percenetageText.textEl, percentage.percenetageText.template) = (share, "{0} %");
        return slider;
    }

    private static T Entry<T>(this Component parent, string id, string picture, string text) where T : BaseButton, new()
    {
        Rect row = parent.Row(gap: 24f, padding: new(24f, 0f, 24f, 8f)).Background("row").Sized(height: HEIGHT);
        row.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE);
        row.Area().Grow().Text(text, Look.Strong).At(Spot.Left);

        return row.AsEntry<T>(id);
    }

    private static T AsEntry<T>(this Rect area, string id) where T : BaseButton, new()
    {
        T entry = area.With<T>();
        entry.id = id;
        entry.clickButton = area.With<Button>();
        entry.OnClick.Add(area.Sound("tap").Play);
        return entry;
    }
}
