namespace Kestrane.Ombrix;

/// <summary>How things stand with the sets that are there for a while only.</summary>
/// <param name="IsVisible">They have been introduced, and aren't over.</param>
/// <param name="IsLocked">Until the player is on <paramref name="LevelAvailable"/>.</param>
/// <param name="IsProgressAllowed">Their cards are still found.</param>
/// <param name="IsPrizeClaimed">The album's prize has grown by them.</param>
/// <param name="EndDate">Local time at which their cards aren't found any more.</param>
public sealed record CollectionPageMidChaseData(
    bool IsVisible, bool IsLocked, bool IsProgressAllowed, bool IsComplete, bool IsPrizeClaimed, DateTime EndDate,
    IReadOnlyList<Dictionary<string, object?>> DynamicImages, int LevelAvailable);
