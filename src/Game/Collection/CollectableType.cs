namespace Kestrane.Tolvik;

/// <summary>Named like the catalog's item classes.</summary>
public enum CollectableType
{
    CardBundle,

    /// <summary>Currencies.</summary>
    PackBundle,
    CardBundle_seasonal,
    CardBundle_midchase
}
