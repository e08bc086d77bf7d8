namespace Kestrane.Tarnhold;

/// <summary>The opponent on whom the player wants to take revenge. The next raid goes to them instead of the pillar's opponent.</summary>
internal sealed class Revenge : IFeature
{
    public string? OpponentId { get; set; }

    /// <summary>Returns the opponent and forgets them, so that only one raid is redirected.</summary>
    public string? Take()
    {
        string? id = OpponentId;
        OpponentId = null;
        return id;
    }
}
