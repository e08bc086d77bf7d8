/*
 * Wraps the saved progress; with a null list, missions start at zero.
 */
namespace Kestrane.Tolvik;

public struct MissionsProgress
{
    public List<MissionProgressDto>? missions { get; set; }
}
