/*
 * Holds the saved score and claim of one mission, found by mission_id.
 */
namespace Kestrane.Tolvik;

public sealed class MissionProgressDto
{
    public string? mission_id { get; set; }

    public long score { get; set; }

    public bool is_claimed { get; set; }
}
