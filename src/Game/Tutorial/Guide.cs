namespace Kestrane.Ombrix;

/// <summary>
/// Guides new players: the player's animal says a few words, and a hand points at the one thing to press, while everything else is blocked.
/// Popups open on top of it.
/// </summary>
public sealed class Guide : Component
{
    /// <summary>The width of the text before it wraps.</summary>
    private const float MAX_WIDTH = 700f;

    /// <summary>The top of the text below the mission bar, and below the bar over the island.</summary>
    private const float TOP = Place.BELOW_BAR - 24f, TOP_ON_ISLAND = 470f;

    /// <summary>The text's place beside the faces to choose from: how far it reaches into their row, and its height over the lower edge.</summary>
    private const float INTO_FACES = 196f, BESIDE_FACES = 206f;

    /// <summary>The room for the speaker and the text's margins, and the narrowest text.</summary>
    private const float AROUND_WORDS = 280f, MIN_WIDTH = 240f;

    /// <summary>The size of a target in the world, such as a plot on the island.</summary>
    private const float SIZE_IN_WORLD = 210f;

    /// <summary>The room that the hand needs below the target, and its distance from the target as a part of the way to its middle.</summary>
    private const float HAND_ROOM = 150f, HAND_REACH = -0.05f;

    [SceneData] internal Rect hand = null!, speaker = null!;
    [SceneData] internal Image face = null!;
    [SceneData] internal Label words = null!;

    /// <summary>Block presses around the target: left, right, above, below.</summary>
    [SceneData] internal IReadOnlyList<Component> walls = [];

    private bool hasHand;

    /// <summary>Whether presses are blocked for all but the target, or for everything.</summary>
    internal bool IsHoldingBack { get; private set; }

    /// <summary>The only component that can be pressed.</summary>
    internal Component? target { get; private set; }

    /// <summary>
    /// Shows text without a speaker, for the time before the player has chosen an animal. It wraps beside many faces, and never covers them.
    /// </summary>
    /// <param name="faces">The row of faces at the lower edge.</param>
    public void Ask(string text, Rect faces)
    {
        float left = faces.Size.X - INTO_FACES, room = Rect.Size.X - left - AROUND_WORDS;
        if (room < MIN_WIDTH)
            return;

        Say(text, null);
        if (words.Rect.Size.X > room)
            words.Sized(room);
        face.Hide();
        speaker.At(Spot.BottomLeft, left, BESIDE_FACES);
    }

    public void Say(string text, Picture? speakerFace, bool isOnIsland = false)
    {
        face.Show();
        speaker.At(Spot.Top, y: isOnIsland ? TOP_ON_ISLAND : TOP);
        face.Picture = speakerFace ?? face.Picture;
        words.Text = text;
        words.Sized();
        if (words.Rect.Size.X > MAX_WIDTH)
            words.Sized(MAX_WIDTH);
        speaker.Hide();
        speaker.PopIn();
    }

    public void BeQuiet() => speaker.PopOut();

    /// <summary>Lets only the target be pressed, also while it moves. While it is hidden, nothing can be pressed.</summary>
    public void PointAt(Component target, bool hasHand = true)
    {
        (this.target, this.hasHand, IsHoldingBack) = (target, hasHand, true);
        Follow();
    }

    /// <summary>Points at the target without blocking anything else.</summary>
    public void Suggest(Component target)
    {
        (this.target, hasHand, IsHoldingBack) = (target, true, false);
        Follow();
    }

    /// <summary>Blocks all presses.</summary>
    public void HoldBack()
    {
        (target, IsHoldingBack) = (null, true);
        Follow();
    }

    /// <summary>Ends the blocking.</summary>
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

        (Vector3 lowerLeft, Vector3 upperRight) = FindCorners(target!.Transform);
        Vector3 lower = Rect.ToLocal(lowerLeft), upper = Rect.ToLocal(upperRight);
        Vector2 room = Rect.Size, half = room / 2f;

        // The hand must not cover the target's text: it comes from below, or from above if there is no room.
        bool isFromAbove = lower.Y + half.Y < HAND_ROOM;
        Vector3 middle = (lowerLeft + upperRight) / 2f;
        hand.Position = middle with { Y = float.Lerp((isFromAbove ? upperRight : lowerLeft).Y, middle.Y, HAND_REACH) };
        hand.LocalAngles = new Vector3(0f, 0f, isFromAbove ? 180f : 0f);
        if (!IsHoldingBack)
            return;

        (float left, float right) = (lower.X + half.X, half.X - upper.X);
        walls[0].Fill(new(Right: room.X - left));
        walls[1].Fill(new(Left: room.X - right));
        walls[2].Fill(new(Left: left, Right: right, Bottom: upper.Y + half.Y));
        walls[3].Fill(new(Left: left, Right: right, Top: half.Y - lower.Y));
    }

    private (Vector3 LowerLeft, Vector3 UpperRight) FindCorners(Transform place)
    {
        if (place is Rect { Corners: var corners })
            return (corners[0], corners[2]);

        Vector3 middle = Rect.ToLocal(Rect.FromWindow(place.WindowPoint)), reach = new(SIZE_IN_WORLD / 2f, SIZE_IN_WORLD / 2f, 0f);
        return (Rect.ToWorld(middle - reach), Rect.ToWorld(middle + reach));
    }
}
