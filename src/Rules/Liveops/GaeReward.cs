namespace Kestrane.Tolvik;

/// <summary>The points of one source.</summary>
public sealed class GaeReward
{
    public string? id { get; set; }

    public int value { get; set; }
}
