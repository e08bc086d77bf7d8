namespace Kestrane.Tolvik;

/// <summary>Where the player stands when the match is joined.</summary>
public sealed class GuessingRootStructure
{
    public GuessingConfiguration configuration { get; set; } = new();

    /// <summary>From 0. Beyond the last one when everything is won.</summary>
    public int current_level { get; set; }
    public int retry_count { get; set; }
}
