namespace Kestrane.Ombrix;

public enum BuildAllState
{
    Hidden,

    /// <summary>The player has coins for several buildings, but not for all.</summary>
    BuildSome,
    BuildAll
}
