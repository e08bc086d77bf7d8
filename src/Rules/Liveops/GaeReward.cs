namespace Kestrane.Tolvik;

/// <summary>What one source of points is worth.</summary>
public sealed class GaeReward
{
    public string? id { get; set; }

    public int value { get; set; }
}
