namespace Kestrane.Ombrix;

/// <summary>The rows of menus: a picture, what it is, and perhaps a switch. The whole row is pressed.</summary>
internal static class MenuRows
{
    private const float HEIGHT = 116f;
    private const float PICTURE_SIZE = 76f;
    private const float TRACK_WIDTH = 132f;
    private const float TRACK_HEIGHT = 78f;
    private const float KNOB_SIZE = 76f;
    private const float KNOB_WAY = 27f;
    private const float SLIDE_SECONDS = 0.16f;

    /// <summary>Leads somewhere.</summary>
    public static BaseButton Entry(this Component parent, string id, string picture, string text) =>
        parent.Entry<BaseButton>(id, picture, text);

    /// <summary>Is on or off, and remembers that under its id.</summary>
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

    private static T Entry<T>(this Component parent, string id, string picture, string text) where T : BaseButton, new()
    {
        Rect row = parent.Row(gap: 24f, padding: new(24f, 0f, 24f, 8f)).Background("row").Sized(height: HEIGHT);
        row.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE);
        row.Area().Grow().Text(text, Look.Strong).At(Spot.Left);

        T entry = row.With<T>();
        entry.id = id;
        entry.clickButton = row.With<Button>();
        entry.OnClick.Add(row.Sound("tap").Play);
        return entry;
    }
}
