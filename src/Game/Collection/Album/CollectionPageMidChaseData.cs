namespace Kestrane.Ombrix;

/// <param name="IsVisible">The chase was announced to the player, and isn't over.</param>
/// <param name="IsLocked">True until the player reaches <paramref name="LevelAvailable"/>.</param>
/// <param name="IsProgressAllowed">Cards of the chase can still be won.</param>
/// <param name="IsPrizeClaimed">The chase has raised the album's prize.</param>
/// <param name="EndDate">Local time until which cards of the chase can be won.</param>
public sealed record CollectionPageMidChaseData(
    bool IsVisible, bool IsLocked, bool IsProgressAllowed, bool IsComplete, bool IsPrizeClaimed, DateTime EndDate,
    IReadOnlyList<Dictionary<string, object?>> DynamicImages, int LevelAvailable);
