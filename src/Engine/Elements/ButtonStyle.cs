namespace Kestrane.Engine;

public sealed record ButtonStyle(string Picture, TextStyle Text)
{
    public string? DisabledPicture { get; init; }

    /// <summary>Of its text; without one that stays as it is.</summary>
    public Color? DisabledOutline { get; init; }
    public string? Sound { get; init; }
}
