namespace Kestrane.Ombrix;

/// <param name="charactersData">All characters with a card, by id.</param>
/// <param name="characterCardsOrderIds">From left to right.</param>
/// <param name="defaultCharacterToShowId">The character whose page opens first.</param>
/// <param name="liveopTimer">The timer of the running challenge.</param>
public sealed record CharacterSelectionViewModel(
    Dictionary<string, SelectionPageCharacterViewModel> charactersData, IReadOnlyList<string> characterCardsOrderIds,
    string defaultCharacterToShowId, Timer? liveopTimer, bool isChallengeInProgress, bool isTutorial, bool isScriptedChallenge);
