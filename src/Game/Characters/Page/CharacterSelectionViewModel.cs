namespace Kestrane.Ombrix;

/// <summary>What the page of the characters' tab shows.</summary>
/// <param name="charactersData">All that have a card, by their ids.</param>
/// <param name="characterCardsOrderIds">From left to right.</param>
/// <param name="defaultCharacterToShowId">Whose page opens first.</param>
/// <param name="liveopTimer">Of the running challenge.</param>
public sealed record CharacterSelectionViewModel(
    Dictionary<string, SelectionPageCharacterViewModel> charactersData, IReadOnlyList<string> characterCardsOrderIds,
    string defaultCharacterToShowId, Timer? liveopTimer, bool isChallengeInProgress, bool isTutorial, bool isScriptedChallenge);
