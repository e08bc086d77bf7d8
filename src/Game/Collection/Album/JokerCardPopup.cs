namespace Kestrane.Ombrix;

/// <summary>Any card of the album: the player picks the one that their joker becomes.</summary>
public sealed class JokerCardPopup : PopUp
{
    [SceneData] internal Button chooseButton = null!;
    [SceneData] internal ToggleButton cardAvailabilityToggle = null!;
    [SceneData] internal JokerScroll jokerScroll = null!;

    /// <summary>With the id of the card that was pressed, and of the one that is to be taken.</summary>
    public readonly SceneEvent<string> OnPlayerSelectCard = new(), OnPlayerTakeCard = new();
    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new();

    /// <summary>True: all sets; false: only the cards that are missing.</summary>
    public readonly SceneEvent<bool> OnNewCardToggle = new();

    private string chosenCardId = "";

    /// <summary>Cards that the player has are listed too.</summary>
    public bool ShowCardsInInventory => cardAvailabilityToggle.GetState() == 0;

    public override void Created()
    {
        base.Created();
        chooseButton.OnClick.Add(() => OnPlayerTakeCard.Raise(chosenCardId));
        cardAvailabilityToggle.OnToggleOff.Add(() => OnNewCardToggle.Raise(true));
        cardAvailabilityToggle.OnToggleOn.Add(() => OnNewCardToggle.Raise(false));
        jokerScroll.OnCardSelected += OnCardSelected;
    }

    /// <summary>Waits until the popup is seen.</summary>
    public IEnumerator<Wait> RenderRoutine(IReadOnlyList<Dictionary<string, object?>> setValues)
    {
        OnLoadingStart.Raise();
        while (!SceneObject.IsActiveInScene)
            yield return Wait.Frame;
        yield return Wait.Frame;

        SetChosenCard("");
        jokerScroll.Render(setValues);
        OnLoadingEnd.Raise();
    }

    /// <summary>The player has thought better of it, but may still take it.</summary>
    public void EnableTakeButton() => OnPlayerSelectCard.Raise(chosenCardId);

    private void OnCardSelected(string cardId)
    {
        SetChosenCard(cardId);
        OnPlayerSelectCard.Raise(cardId);
    }

    private void SetChosenCard(string cardId)
    {
        chosenCardId = cardId;
        jokerScroll.Choose(cardId);
        chooseButton.IsInteractable = cardId.Length > 0;
    }
}
