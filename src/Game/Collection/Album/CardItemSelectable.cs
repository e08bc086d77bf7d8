namespace Kestrane.Ombrix;

public sealed class CardItemSelectable : CardItem
{
    public readonly SceneEvent<string> OnSelected = new();
    public readonly SceneEvent OnDeselected = new(), OnPreviousCardSelectedCard = new();

    public string SetId { get; private set; } = "";

    public override void Created()
    {
        base.Created();
        card.OnClick.Add(() =>
        {
            if (CardId.Length > 0)
                OnSelected.Raise(CardId);
        });
    }

    /// <summary>Doesn't wait for the card's picture, so that the whole set appears at once.</summary>
    public override Task RenderCard(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck = false)
    {
        SetId = cardData.Text("setId");
        base.RenderCard(cardData, overrideCountCheck).Forget("Showing a card");
        return Task.CompletedTask;
    }

    /// <summary>Empties the place, so that it can't be picked.</summary>
    public void ClearData() => CardId = "";

    /// <summary>Highlights the card if it is the one that was picked.</summary>
    public void PreviousCardEnableHighlight(string cardId) => (cardId == CardId ? OnPreviousCardSelectedCard : OnDeselected).Raise();
}
