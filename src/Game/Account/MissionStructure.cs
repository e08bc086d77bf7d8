namespace Kestrane.Tolvik;

public sealed class MissionStructure
{
    /// <summary>Missing when the backend counts nothing for this player.</summary>
    public List<ChallengeData>? missions;
}
