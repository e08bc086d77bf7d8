namespace Kestrane.Ombrix;

/// <summary>A card that can be picked.</summary>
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

    /// <summary>Its picture may come later: a set doesn't wait for it.</summary>
    public override Task RenderCard(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck = false)
    {
        SetId = cardData.Text("setId");
        base.RenderCard(cardData, overrideCountCheck).Forget("Showing a card");
        return Task.CompletedTask;
    }

    /// <summary>It shows no card, and can't be picked.</summary>
    public void ClearData() => CardId = "";

    /// <summary>Marks it if it is the one that was picked.</summary>
    public void PreviousCardEnableHighlight(string cardId) => (cardId == CardId ? OnPreviousCardSelectedCard : OnDeselected).Raise();
}
