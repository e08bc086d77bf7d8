namespace Kestrane.Ombrix;

/// <summary>Lets whoever looks at the board feel what happens there.</summary>
internal sealed class BoardView : Component
{
    private const float CLOSER_SECONDS = 1.1f;
    private const float SHAKE_SECONDS = 0.35f;

    /// <summary>The share of the way that is left after a second is e to the minus this.</summary>
    private const float NIMBLENESS = 7f;

    /// <summary>Metres; another level begins further away.</summary>
    private const float LONGEST_LOOK = 8f;

    /// <summary>Widths of windows, as shares of their heights.</summary>
    private const float SLIM = 9f / 16f, WIDE = 3f / 4f;

    private static readonly Curve closer = new((0f, 0f), (0.18f, 1f), (0.45f, 0.8f), (1f, 0f));

    [SceneData] internal List<VirtualCamera> views = [];

    /// <summary>The character, and what goes after it: it may jump from place to place, but nobody can look that fast.</summary>
    [SceneData] internal Transform player = null!, focus = null!;

    /// <summary>In the lower corner, where the buttons are.</summary>
    [SceneData] internal Transform room = null!;
    [SceneData] internal Vector3 roomInSlim, roomInWide;

    private float margin;
    private Vector3 angles;

    public override void Created()
    {
        base.Created();
        margin = views[0].Margin;
        angles = views[0].Transform.Angles;
    }

    public override void LateUpdate(float deltaTime)
    {
        bool isNewBeginning = Vector3.Distance(player.Position, focus.Position) > LONGEST_LOOK;
        focus.Position = Vector3.Lerp(player.Position, focus.Position, isNewBeginning ? 0f : MathF.Exp(-NIMBLENESS * deltaTime));

        Vector2 window = Host.App.WindowSize;
        float width = Math.Clamp((window.X / window.Y - SLIM) / (WIDE - SLIM), 0f, 1f);
        room.LocalPosition = Vector3.Lerp(roomInSlim, roomInWide, width);
    }

    /// <param name="way">Metres of the room around the board.</param>
    public void ComeCloser(float way) => this.Animate(CLOSER_SECONDS, t =>
    {
        foreach (VirtualCamera view in views)
            view.Margin = margin - way * t;
    }, closer);

    /// <param name="strength">In degrees.</param>
    public void Shake(float strength) => this.Animate(SHAKE_SECONDS, t =>
    {
        float left = strength * (1f - t);
        foreach (VirtualCamera view in views)
            view.Transform.Angles = angles + new Vector3(left * MathF.Sin(t * 26f), 0f, 0.6f * left * MathF.Sin(t * 19f));
    }, Curve.Linear);
}
