namespace Kestrane.Ombrix;

/// <summary>The positions of the islands on the map, alternating left and right, and the ways between them.</summary>
internal static class MapPath
{
    /// <summary>The distance from one island to the next, away from the player.</summary>
    public const float STEP = 4.3f;

    /// <summary>The scale of islands, and of everything that stands on them.</summary>
    public const float SCALE = 0.48f;
    private const float ASIDE = 1.3f;

    /// <summary>Half the size of an island, without its beach.</summary>
    private const float SHORE_X = 2.95f * SCALE, SHORE_Z = 3.75f * SCALE;
    private const int SHORE_STEPS = 5;

    public static float BridgeLength { get; } = Vector3.Distance(GetDeparture(0), GetArrival(1));

    public static Vector3 GetPlace(int position) => new(position % 2 == 0 ? -ASIDE : ASIDE, 0f, (position + 1f) * STEP);

    /// <summary>The points on an island's shore where the way from the previous island arrives, and where the way to the next one begins.</summary>
    public static Vector3 GetArrival(int position) => FindShore(position, position - 1);
    public static Vector3 GetDeparture(int position) => FindShore(position, position + 1);

    /// <summary>Returns the direction of the bridge to an island, in degrees from straight on.</summary>
    public static float GetTurn(int position)
    {
        Vector3 way = GetArrival(position) - GetDeparture(position - 1);
        return float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
    }

    /// <summary>Returns the way along the shore to the next bridge.</summary>
    public static IReadOnlyList<Vector3> GetWayToBridge(int position)
    {
        Vector3 middle = GetPlace(position);
        float from = FindAngle(position, position - 1), to = FindAngle(position, position + 1);

        // The character takes the shorter way round the island.
        to += MathF.Round((from - to) / MathF.Tau) * MathF.Tau;
        return [.. Enumerable.Range(1, SHORE_STEPS).Select(step => middle + OnShore(float.Lerp(from, to, (float)step / SHORE_STEPS)))];
    }

    /// <summary>Returns the point on an island's shore that faces another island.</summary>
    private static Vector3 FindShore(int position, int neighbour) => GetPlace(position) + OnShore(FindAngle(position, neighbour));

    private static float FindAngle(int position, int neighbour)
    {
        Vector3 way = GetPlace(neighbour) - GetPlace(position);
        return MathF.Atan2(way.Z / SHORE_Z, way.X / SHORE_X);
    }

    private static Vector3 OnShore(float angle) => new(MathF.Cos(angle) * SHORE_X, 0f, MathF.Sin(angle) * SHORE_Z);
}
