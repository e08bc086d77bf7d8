namespace Kestrane.Tolvik;

/// <summary>Things that are hit until they open, one after the other. All hits of a run are counted together.</summary>
public static class HitCount
{
    /// <summary>Which one hangs there after so many hits, and how many of them it has got. After the last one there is none.</summary>
    public static (int Mission, int Score) Locate(IReadOnlyList<Mission> missions, int total)
    {
        int mission = 0;
        while (mission < missions.Count && total >= missions[mission].goal)
            total -= missions[mission++].goal;
        return (mission, total);
    }
}
