namespace Kestrane.Ombrix;

/// <param name="CharacterLiveopViewModel">Null when the character can't be won now.</param>
/// <param name="DynamicImages">The character's own pictures, or those of the challenge.</param>
public sealed record CharacterPageViewModel(
    CharacterLiveopViewModel? CharacterLiveopViewModel, bool IsSelected, bool IsTutorial, IReadOnlyList<Dictionary<string, object?>> DynamicImages)
{
    public bool FinishedCurrentRunningChallenge => CharacterLiveopViewModel is { IsFinished: true };
}
