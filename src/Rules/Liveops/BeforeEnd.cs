namespace Kestrane.Rules;

/// <summary>What happens shortly before an event's end.</summary>
public static class BeforeEnd
{
    /// <summary>
    /// The game may need this long to start an event. One that ends earlier isn't announced any more, and neither is its next phase.
    /// </summary>
    public static readonly TimeSpan Silence = TimeSpan.FromMinutes(1);
}
