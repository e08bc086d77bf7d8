namespace Kestrane.Ombrix;

public enum BuildAllState
{
    Hidden,

    /// <summary>The coins reach for several, not for all.</summary>
    BuildSome,
    BuildAll
}
