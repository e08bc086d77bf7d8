namespace Kestrane.Ombrix;

/// <summary>The sets that stay for as long as the album.</summary>
public sealed class SeasonalSetsHolder : BaseSetsHolder
{
    /// <summary>The player has had the album's prize, and collects all of it once more.</summary>
    public Task ResetSetsToZero() => ForAll(set => set.ResetSetToZero());
}
