namespace Kestrane.Ombrix;

/// <summary>The sets that are available for the album's whole duration.</summary>
public sealed class SeasonalSetsHolder : BaseSetsHolder
{
    public const int ON_A_SHELF = 3;

    /// <summary>Adds a shelf below the first of the sets that stand on it.</summary>
    [SceneData] internal Action<SetOfCollection> addShelf = null!;

    protected override void OnSetCreated(int index)
    {
        if (index % ON_A_SHELF == 0)
            addShelf(Sets[index]);
    }

    /// <summary>Empties all sets when the player begins the album again.</summary>
    public Task ResetSetsToZero() => ForAll(set => set.ResetSetToZero());
}
