namespace Kestrane.Ombrix;

/// <summary>The list of sets from which the player picks a card for a joker.</summary>
public sealed class JokerScroll : Map<JokerCardSetView>
{
    private readonly HashSet<JokerCardSetView> wired = [];
    private IReadOnlyList<IReadOnlyDictionary<string, object?>> setValues = [];

    /// <summary>Raised with the id of the card that was pressed.</summary>
    public event Action<string>? OnCardSelected;

    public string previouslyChosenCard { get; private set; } = "";

    /// <summary>The last set is at the top of the list.</summary>
    public void Render(IReadOnlyList<IReadOnlyDictionary<string, object?>> setValues)
    {
        this.setValues = setValues;
        FillItems(setValues.Count - 1, setValues.Count);
    }

    /// <summary>Highlights the card in all sets that are shown.</summary>
    public void Choose(string cardId)
    {
        previouslyChosenCard = cardId;
        foreach (JokerCardSetView view in wired)
        {
            view.previouslyChosenCard = cardId;
            view.HighlightPreviousChosenCard();
        }
    }

    protected override void CreateNewItem(JokerCardSetView item, int newItemIndex)
    {
        if (wired.Add(item))
            item.OnCardSelected += cardId => OnCardSelected.Raise(cardId);
        item.previouslyChosenCard = previouslyChosenCard;
        item.Render(setValues[newItemIndex], isPopup: true).Forget("Showing a set");
    }
}
