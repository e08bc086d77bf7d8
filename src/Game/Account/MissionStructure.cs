namespace Kestrane.Tolvik;

public sealed class MissionStructure
{
    /// <summary>Null when the server has no missions for this player.</summary>
    public List<ChallengeData>? missions;
}
