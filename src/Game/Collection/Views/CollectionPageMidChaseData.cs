namespace Kestrane.Ombrix;

/// <summary>What the album's page shows of the chase.</summary>
public sealed class CollectionPageMidChaseData
{
    public bool IsVisible { get; init; }
    public bool IsLocked { get; init; }

    /// <summary>Its cards can still be won.</summary>
    public bool IsProgressAllowed { get; init; }
    public bool IsComplete { get; init; }

    /// <summary>The album's prize has grown by it already.</summary>
    public bool IsPrizeClaimed { get; init; }

    /// <summary>By the device's calendar.</summary>
    public DateTime EndDate { get; init; }
    public List<Dictionary<string, object?>> DynamicImages { get; init; } = [];
    public int LevelAvailable { get; init; }
}
