namespace Kestrane.Engine;

/// <summary>A smooth way through places, travelled at an even speed.</summary>
internal sealed class Route
{
    private const int MARKS_PER_LEG = 16;

    private readonly List<Vector3> places = [];
    private readonly List<float> lengths = [];
    private readonly Vector3[] directions;

    /// <summary>How far along the way each mark is. They are set at even parts of the legs.</summary>
    private readonly float[] marks;

    public Route(Vector3 start, IReadOnlyList<Vector3> points)
    {
        places.Add(start);
        foreach (Vector3 point in points)
        {
            if (point == places[^1])
                continue;

            lengths.Add(Vector3.Distance(places[^1], point));
            places.Add(point);
        }

        directions = FindDirections();
        marks = new float[lengths.Count * MARKS_PER_LEG + 1];
        for (int i = 1; i < marks.Length; i++)
            marks[i] = marks[i - 1] + Vector3.Distance(Place(i - 1f), Place(i));
    }

    /// <summary>From 0 at the start to 1 at the last place; beyond them straight on.</summary>
    public Vector3 At(float share)
    {
        if (lengths.Count == 0)
            return places[0];

        float distance = share * marks[^1];
        if (share <= 0f)
            return places[0] + distance * directions[0];

        if (share >= 1f)
            return places[^1] + (distance - marks[^1]) * directions[^1];

        int next = Array.BinarySearch(marks, distance);
        if (next < 0)
            next = ~next;

        return Place(next - (marks[next] - distance) / (marks[next] - marks[next - 1]));
    }

    /// <summary>In between, the longer leg has less say: the bend belongs to the shorter one.</summary>
    private Vector3[] FindDirections()
    {
        var found = new Vector3[places.Count];
        int last = lengths.Count;
        if (last == 0)
            return found;

        for (int i = 1; i < last; i++)
            found[i] = (Leg(i - 1) * lengths[i] + Leg(i) * lengths[i - 1]) / (lengths[i - 1] + lengths[i]);

        found[0] = last == 1 ? Leg(0) : 1.5f * Leg(0) - 0.5f * found[1];
        found[last] = last == 1 ? Leg(0) : 1.5f * Leg(last - 1) - 0.5f * found[last - 1];
        return found;
    }

    private Vector3 Leg(int leg) => (places[leg + 1] - places[leg]) / lengths[leg];

    private Vector3 Place(float mark)
    {
        int leg = Math.Min((int)(mark / MARKS_PER_LEG), lengths.Count - 1);
        float t = mark / MARKS_PER_LEG - leg, left = 1f - t, length = lengths[leg];
        return left * left * ((1f + 2f * t) * places[leg] + t * length * directions[leg])
            + t * t * ((1f + 2f * left) * places[leg + 1] - left * length * directions[leg + 1]);
    }
}
