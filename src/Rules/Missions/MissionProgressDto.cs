namespace Kestrane.Tolvik;

/// <summary>How far a player has come with one mission.</summary>
public sealed class MissionProgressDto
{
    public string? mission_id { get; set; }

    public long score { get; set; }

    public bool is_claimed { get; set; }
}
