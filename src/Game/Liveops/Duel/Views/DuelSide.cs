namespace Kestrane.Ombrix;

/// <summary>A builder, and the progress of their bridge.</summary>
internal sealed class DuelSide : Component
{
    public const int PLANKS = 7;
    public const float PITCH = 42f;

    [SceneData] internal Rect bridge = null!, builder = null!;
    [SceneData] internal List<Image> planks = [];
    [SceneData] internal Card face = null!;
    [SceneData] internal Image helmet = null!;
    [SceneData] internal Label score = null!;

    /// <summary>The pitch of the first plank's note. The two sides use different ones.</summary>
    [SceneData] internal int firstNote;

    private string title = "";
    private long done = -1;
    private int built = -1;
    private Vector2? home;

    /// <summary>
    /// Neighbours' pictures are named after the animal and what it wears, such as "bear/crown", and get no helmet over that. Players' own are in the
    /// folder "Avatar".
    /// </summary>
    public void ShowFace(string? avatar)
    {
        face.ShowFace(avatar);
        bool wearsSomething = avatar?.Split('/') is [not "Avatar", _];
        helmet.SceneObject.SetActive(!wearsSomething);
    }

    /// <param name="name">The name as the player entered it, so it is escaped.</param>
    public void ShowName(string name) => score.Text = title = Label.Escape(name);

    /// <param name="isQuiet">True to show the progress without animations.</param>
    public void Render(long progress, long goal, bool isQuiet)
    {
        score.Text = title.Length == 0 ? $"{progress}" : $"{title}: {progress}";
        if (!isQuiet && progress > done)
            score.Beat();

        // The last plank is reserved for the moment of the win.
        Build(goal > 0 ? (int)Math.Min(PLANKS - 1, progress * PLANKS / goal) : 0, isQuiet);
        done = progress;
    }

    /// <summary>Shows that many planks.</summary>
    public void Build(int now, bool isQuiet)
    {
        for (int i = 0; i < PLANKS; i++)
        {
            planks[i].SceneObject.SetActive(i < now);
            if (!isQuiet && built >= 0 && i >= built && i < now)
                planks[i].SmallJoy(firstNote + i);
        }

        built = now;
    }

    /// <summary>Lets the builder walk to the other side.</summary>
    public void Reach()
    {
        foreach (Image plank in planks)
            plank.Show();
        planks[^1].SmallJoy(firstNote + PLANKS);
    }

    /// <summary>Lets the half bridge tip over, and its builder fall into the water and wave.</summary>
    public async Task Tip(float seconds)
    {
        float side = bridge.Pivot.X < 0.5f ? 1f : -1f;
        _ = bridge.Animate(seconds, t => bridge.Transform.LocalAngles = new Vector3(0f, 0f, -52f * side * t), Curve.OutBounce);
        Vector2 start = builder.AnchoredPosition;
        home ??= start;
        await builder.Animate(seconds, t =>
        {
            builder.AnchoredPosition = start + new Vector2(side * 176f * t, 330f * t * (1f - t) - 118f * t);
            builder.Transform.LocalAngles = new Vector3(0f, 0f, -26f * side * t);
        }, Curve.Linear);
        builder.Burst(Bursts.Bubbles, 0.3f);
        Vector2 swimming = builder.AnchoredPosition;
        _ = builder.Animate(3f, t =>
        {
            if (home != null)
                builder.AnchoredPosition = swimming + new Vector2(0f, 9f * MathF.Sin(t * 16f));
        }, Curve.Linear);
    }

    /// <summary>Puts the builder back on the pillar.</summary>
    public void Return()
    {
        bridge.Transform.LocalAngles = builder.Transform.LocalAngles = Vector3.Zero;
        if (home is { } place)
            builder.AnchoredPosition = place;
        (home, built, done) = (null, -1, -1);
        foreach (Image plank in planks)
            plank.Hide();
    }
}
