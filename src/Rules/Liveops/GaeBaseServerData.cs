namespace Kestrane.Tolvik;

/// <summary>A bar as the server configures it.</summary>
public sealed class GaeBaseServerData
{
    public string? id { get; set; }

    /// <summary>The rows of the table that shows the sources of points, each with "id" and "section".</summary>
    public List<Dictionary<string, object?>>? possible_rewards { get; set; }

    public List<Dictionary<string, object?>>? possible_prizes { get; set; }

    public string? vcmultipliers_id { get; set; }

    public List<Mission>? missions { get; set; }

    public List<GaeReward>? rewards { get; set; }

    public bool loopLastMission { get; set; }

    /// <summary>Whether this many points complete all missions. A bar whose last mission repeats is never full.</summary>
    public bool IsFull(int total) => !loopLastMission && total >= (missions ?? []).Sum(mission => (long)mission.goal);

    /// <summary>Returns the points of a source; 0 if "rewards" doesn't contain it.</summary>
    public int WorthOf(string source) => rewards?.Find(reward => reward.id == source)?.value ?? 0;
}
