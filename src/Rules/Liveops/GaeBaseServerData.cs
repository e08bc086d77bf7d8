namespace Kestrane.Tolvik;

/// <summary>A bar as the server configures it.</summary>
public sealed class GaeBaseServerData
{
    public string? id { get; set; }

    /// <summary>The table that shows where points come from: each row with "id" and "section".</summary>
    public List<Dictionary<string, object?>>? possible_rewards { get; set; }

    public List<Dictionary<string, object?>>? possible_prizes { get; set; }

    public string? vcmultipliers_id { get; set; }

    public List<Mission>? missions { get; set; }

    public List<GaeReward>? rewards { get; set; }

    public bool loopLastMission { get; set; }

    /// <summary>Whether this many points fill all missions. Without a mission that repeats, no prize lies beyond.</summary>
    public bool IsFull(int total) => !loopLastMission && total >= (missions ?? []).Sum(mission => (long)mission.goal);

    /// <summary>The points of a source; 0 when "rewards" doesn't name it.</summary>
    public int WorthOf(string source) => rewards?.Find(reward => reward.id == source)?.value ?? 0;
}
