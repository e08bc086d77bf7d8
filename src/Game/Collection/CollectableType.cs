namespace Kestrane.Tolvik;

/// <summary>The names are those of the catalog's item classes.</summary>
public enum CollectableType
{
    CardBundle,

    /// <summary>Currencies.</summary>
    PackBundle,
    CardBundle_seasonal,
    CardBundle_midchase
}
