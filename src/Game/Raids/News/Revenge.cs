namespace Kestrane.Tarnhold;

/// <summary>Whom the player wants to pay back. The next raid goes to them, whoever its pillar has shown.</summary>
internal sealed class Revenge : IFeature
{
    public string? OpponentId { get; set; }

    /// <summary>Each wish counts once.</summary>
    public string? Take()
    {
        string? id = OpponentId;
        OpponentId = null;
        return id;
    }
}
