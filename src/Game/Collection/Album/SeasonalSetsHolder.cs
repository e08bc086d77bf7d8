namespace Kestrane.Ombrix;

/// <summary>The sets that are available for the album's whole duration.</summary>
public sealed class SeasonalSetsHolder : BaseSetsHolder
{
    /// <summary>Empties all sets when the player begins the album again.</summary>
    public Task ResetSetsToZero() => ForAll(set => set.ResetSetToZero());
}
