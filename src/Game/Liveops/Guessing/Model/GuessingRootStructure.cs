namespace Kestrane.Tolvik;

/// <summary>The player's progress when the match is joined.</summary>
public sealed class GuessingRootStructure
{
    public GuessingConfiguration configuration { get; set; } = new();

    /// <summary>Counted from 0; the number of levels when everything is won.</summary>
    public int current_level { get; set; }
    public int retry_count { get; set; }
}
