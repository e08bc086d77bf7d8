namespace Kestrane.Tolvik;

/// <summary>A player's progress in a mission.</summary>
public sealed class MissionProgressDto
{
    public string? mission_id { get; set; }

    public long score { get; set; }

    public bool is_claimed { get; set; }
}
