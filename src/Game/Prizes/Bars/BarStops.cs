namespace Kestrane.Ombrix;

/// <summary>
/// Places the prizes along a bar: as many as there are, each at its share of the way, but none over another. A bar that is too short for
/// them becomes longer than its visible part, and can be swiped. Stops fade where they come to lie under the elements at the bar's ends.
/// </summary>
public sealed class BarStops : Component
{
    /// <summary>Room above and below the bar, for plates and amounts that stand out.</summary>
    private const float OVERHANG = 80f;
    private const float SCROLL_SECONDS = 0.5f;

    /// <summary>The share of a stop that is covered when the stop has faded completely.</summary>
    private const float FADE = 0.3f;

    [SceneData] internal ILayout<MilestoneBar> stop = null!;

    /// <summary>The width of a stop, and the gap beside it.</summary>
    [SceneData] internal float size, gap;

    /// <summary>The length at the bar's end that the prize covers, and where no stop may lie.</summary>
    [SceneData] internal float roomAtEnd;

    /// <summary>The part that becomes longer. Without it, the stops move together.</summary>
    [SceneData] internal Rect? track;

    private readonly List<(long Goal, float Share)> places = [];
    private readonly List<MilestoneBar> added = [];
    private long barGoal;
    private bool areMoved;
    private float ownLength;
    private ScrollView? window;
    private Rect strip = null!;

    public override void Update(float deltaTime)
    {
        if (window == null)
            return;

        // Where the stops of a bar that isn't swiped begin and end.
        float begin = FindLeft(Rect, track!), end = ownLength - (track!.Size.X - begin - Rect.Size.X) - roomAtEnd;
        foreach (MilestoneBar stop in added)
        {
            float left = FindLeft(stop.milestonePrizeHolder, window.Rect), covered = MathF.Max(begin - left, left + size - end) - gap;
            stop.group.Alpha = Math.Clamp(1f - covered / (size * FADE), 0f, 1f);
            stop.group.IgnoresPresses = stop.group.Alpha == 0f;
        }
    }

    /// <summary>Adds the stops that a bar still lacks.</summary>
    internal void Fit(List<MilestoneBar> stops, int count)
    {
        while (stops.Count < count)
        {
            added.Add(this.Add(stop));
            stops.Add(added[^1]);
        }
    }

    /// <summary>Finds the share of the way for each of these goals, which come in ascending order.</summary>
    internal IReadOnlyList<float> Place(IReadOnlyList<int> goals, long barGoal)
    {
        this.barGoal = barGoal;
        float step = size + gap, needed = (goals.Count - 1) * step;
        if (track.Exists())
            SetLength(needed - FindRoom());

        float way = MathF.Max(1f, Rect.Size.X - size), room = FindRoom();
        float least = goals.Count > 1 ? MathF.Min(step, room / (goals.Count - 1)) / way : 0f, last = room / way;
        places.Clear();
        areMoved = false;
        foreach ((int i, int goal) in goals.Index())
        {
            float own = MathF.Min((float)goal / barGoal, last), first = i == 0 ? 0f : places[i - 1].Share + least;
            float share = Math.Clamp(own, first, MathF.Max(first, last - (goals.Count - 1 - i) * least));
            areMoved |= MathF.Abs(share - own) > 0.001f;
            places.Add((goal, share));
        }

        return [.. places.Select(place => place.Share)];
    }

    /// <summary>How far the bar is filled at a score, in points. Where stops were moved, the filling reaches them with their goals.</summary>
    internal double Measure(double score)
    {
        if (!areMoved || score >= barGoal)
            return score;

        (double goal, double share) before = (0, 0);
        foreach ((double goal, double share) next in places.Select(place => ((double)place.Goal, (double)place.Share)).Append((barGoal, 1)))
        {
            if (score < next.goal)
                return barGoal * (before.share + (next.share - before.share) * (score - before.goal) / (next.goal - before.goal));
            before = next;
        }

        return score;
    }

    /// <summary>Scrolls to the next stop, unless the player takes hold of the bar.</summary>
    internal void Follow(IEnumerable<MilestoneBar> stops, double score, bool isAtOnce)
    {
        if (window is not { IsEnabled: true })
            return;

        if (stops.FirstOrDefault(stop => stop.milestonePrizeHolder.SceneObject.IsActive && stop.Goal > score) is { } next)
            window.ScrollTo(next.milestonePrizeHolder, isAtOnce ? 0f : SCROLL_SECONDS, Curve.OutQuad);
        else
            window.Position = Vector2.One;
    }

    private static float FindLeft(Rect rect, Rect within) =>
        within.ToLocal(rect.ToWorld(new Vector3(-rect.Pivot.X * rect.Size.X, 0f, 0f))).X + within.Pivot.X * within.Size.X;

    private float FindRoom() => Rect.Size.X - size - roomAtEnd;

    private void SetLength(float missing)
    {
        float length = track!.Size.X;
        if (ownLength == 0f)
            ownLength = length;

        length = MathF.Max(ownLength, length + missing);
        if (length == track.Size.X)
            return;

        if (window == null)
            MakeWindow();
        strip.Sized(length, window!.Rect.Size.Y);
        track.Sized(length, track.Size.Y);
        window.IsEnabled = window.SceneObject.Get<Mask>()!.IsEnabled = length > ownLength;

        // When the bar can't be swiped any more, nothing else would move it back.
        if (!window.IsEnabled)
            window.Position = Vector2.Zero;
    }

    /// <summary>Puts a scrolling window in the track's place, and the track into the window.</summary>
    private void MakeWindow()
    {
        window = track!.Parent!.Scroll(isHorizontal: true).Sized(ownLength, track.Size.Y + 2f * OVERHANG);
        Rect seen = window.Rect;
        (seen.AnchorMin, seen.AnchorMax, seen.Pivot) = (track.AnchorMin, track.AnchorMax, track.Pivot);
        seen.AnchoredPosition = track.AnchoredPosition;
        seen.SiblingIndex = track.SiblingIndex;
        strip = window.Content.Area();
        track.SetParent(strip, keepWorldPose: false);
        track.At(Spot.Left);
    }
}
