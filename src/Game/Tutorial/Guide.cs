namespace Kestrane.Ombrix;

/// <summary>
/// Leads new players by the hand: the player's animal says a few words, a hand taps on the one thing to press, and nothing else takes
/// presses meanwhile. Popups lie over it.
/// </summary>
public sealed class Guide : Component
{
    /// <summary>Of the words; longer ones go on below.</summary>
    private const float MAX_WIDTH = 700f;

    /// <summary>Below all that a page says by itself; and between the island and the panel of a building.</summary>
    private const float TOP = 296f, BELOW_ISLAND = 1212f;

    [SceneData] internal Rect hand = null!, speaker = null!;
    [SceneData] internal Image face = null!;
    [SceneData] internal Label words = null!;

    /// <summary>On all four sides of what may be pressed: left, right, above, below.</summary>
    [SceneData] internal IReadOnlyList<Component> walls = [];

    private bool hasHand;

    /// <summary>Only one thing can be pressed, or nothing.</summary>
    internal bool IsHoldingBack { get; private set; }

    /// <summary>The one that it is.</summary>
    internal Component? target { get; private set; }

    /// <summary>Before there is anybody to speak.</summary>
    public void Ask(string text)
    {
        Say(text, null);
        face.Hide();
        speaker.At(Spot.Top, y: TOP);
    }

    public void Say(string text, Picture? speakerFace, bool isOnIsland = false)
    {
        face.Show();
        speaker.At(Spot.Top, y: isOnIsland ? BELOW_ISLAND : TOP);
        face.Picture = speakerFace ?? face.Picture;
        words.Text = text;
        words.Sized();
        if (words.Rect.Size.X > MAX_WIDTH)
            words.Sized(MAX_WIDTH);
        speaker.Hide();
        speaker.PopIn();
    }

    public void BeQuiet() => speaker.PopOut();

    /// <summary>Wherever it goes; while it isn't seen, nothing can be pressed.</summary>
    public void PointAt(Component target, bool hasHand = true)
    {
        (this.target, this.hasHand, IsHoldingBack) = (target, hasHand, true);
        Follow();
    }

    /// <summary>Nothing can be pressed.</summary>
    public void HoldBack()
    {
        (target, IsHoldingBack) = (null, true);
        Follow();
    }

    /// <summary>Everything can be pressed again.</summary>
    public void MakeWay()
    {
        (target, IsHoldingBack) = (null, false);
        Follow();
    }

    public override void LateUpdate(float deltaTime) => Follow();

    private void Follow()
    {
        bool isSeen = target.Exists() && target.SceneObject.IsActiveInScene;
        hand.SceneObject.SetActive(isSeen && hasHand);
        walls[0].SceneObject.SetActive(IsHoldingBack);
        foreach (Component wall in walls.Skip(1))
            wall.SceneObject.SetActive(IsHoldingBack && isSeen);

        if (!isSeen)
        {
            walls[0].Fill();
            return;
        }

        IReadOnlyList<Vector3> corners = target!.Rect.Corners;
        hand.Position = (corners[0] + corners[2]) / 2f;
        if (!IsHoldingBack)
            return;

        Vector3 lower = Rect.ToLocal(corners[0]), upper = Rect.ToLocal(corners[2]);
        Vector2 room = Rect.Size, half = room / 2f;
        (float left, float right) = (lower.X + half.X, half.X - upper.X);
        walls[0].Fill(new(Right: room.X - left));
        walls[1].Fill(new(Left: room.X - right));
        walls[2].Fill(new(Left: left, Right: right, Bottom: upper.Y + half.Y));
        walls[3].Fill(new(Left: left, Right: right, Top: half.Y - lower.Y));
    }
}
