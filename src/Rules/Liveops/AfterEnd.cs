namespace Kestrane.Rules;

/// <summary>How long the server takes calls for an event that is over, from players who were at it when it ended.</summary>
public static class AfterEnd
{
    /// <summary>How long players may go on in an event's scene. The next event begins soon after.</summary>
    public static readonly TimeSpan Visit = TimeSpan.FromMinutes(55);

    /// <summary>For the match behind the scene, so that what was played there is counted.</summary>
    public static readonly TimeSpan Match = TimeSpan.FromHours(1);

    /// <summary>For the album's cards and jokers.</summary>
    public static readonly TimeSpan Cards = TimeSpan.FromMinutes(5);
}
