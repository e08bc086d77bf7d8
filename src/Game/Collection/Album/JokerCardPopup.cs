namespace Kestrane.Ombrix;

/// <summary>Lets the player pick the card for which they exchange a joker.</summary>
public sealed class JokerCardPopup : PopUp
{
    [SceneData] internal Button chooseButton = null!;
    [SceneData] internal ToggleButton cardAvailabilityToggle = null!;
    [SceneData] internal JokerScroll jokerScroll = null!;

    /// <summary>Raised with the id of the card that the player has picked, and of the one that they have confirmed.</summary>
    public readonly SceneEvent<string> OnPlayerSelectCard = new(), OnPlayerTakeCard = new();
    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new();

    /// <summary>Raised with true to list all sets, and with false to list only missing cards.</summary>
    public readonly SceneEvent<bool> OnNewCardToggle = new();

    private string chosenCardId = "";

    /// <summary>Whether the list includes cards that the player has.</summary>
    public bool ShowCardsInInventory => cardAvailabilityToggle.GetState() == 0;

    public override void Created()
    {
        base.Created();
        chooseButton.OnClick.Add(() => OnPlayerTakeCard.Raise(chosenCardId));
        cardAvailabilityToggle.OnToggleOff.Add(() => OnNewCardToggle.Raise(true));
        cardAvailabilityToggle.OnToggleOn.Add(() => OnNewCardToggle.Raise(false));
        jokerScroll.OnCardSelected += OnCardSelected;
    }

    /// <summary>Waits until the popup is open, then fills the list.</summary>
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

    /// <summary>Called when the player declines the confirmation: they can still take the picked card.</summary>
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
        chooseButton.SetObstacle(cardId.Length > 0 ? null : "Pick a card first!");
    }
}
