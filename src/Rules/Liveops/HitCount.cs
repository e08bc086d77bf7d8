namespace Kestrane.Tolvik;

/// <summary>Counts hits on objects, which the player opens one after the other. All hits of a run are counted together.</summary>
public static class HitCount
{
    /// <summary>
    /// Returns the index of the object that is hit next, and its own hits. After the last object, the index is the number of objects.
    /// </summary>
    public static (int Mission, int Score) Locate(IReadOnlyList<Mission> missions, int total)
    {
        int mission = 0;
        while (mission < missions.Count && total >= missions[mission].goal)
            total -= missions[mission++].goal;
        return (mission, total);
    }
}
