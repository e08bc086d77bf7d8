namespace Kestrane.Engine;

public sealed record ButtonStyle(string Picture, TextStyle Text)
{
    public string? DisabledPicture { get; init; }
    public string? Sound { get; init; }
}
