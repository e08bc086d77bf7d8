namespace Kestrane.Tolvik;

/// <summary>Things that are hit until they open, one after the other. All hits of a run are counted together.</summary>
public static class HitCount
{
    /// <summary>The object that is open for hits after a total number of them, and its own hits. After the last object there is none.</summary>
    public static (int Mission, int Score) Locate(IReadOnlyList<Mission> missions, int total)
    {
        int mission = 0;
        while (mission < missions.Count && total >= missions[mission].goal)
            total -= missions[mission++].goal;
        return (mission, total);
    }
}
