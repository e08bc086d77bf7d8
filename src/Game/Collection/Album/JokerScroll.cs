namespace Kestrane.Ombrix;

/// <summary>All sets that a joker can fill.</summary>
public sealed class JokerScroll : Map<JokerCardSetView>
{
    private readonly HashSet<JokerCardSetView> wired = [];
    private IReadOnlyList<IReadOnlyDictionary<string, object?>> setValues = [];

    /// <summary>With the id of the card that was pressed.</summary>
    public event Action<string>? OnCardSelected;

    public string previouslyChosenCard { get; private set; } = "";

    /// <summary>The last set stands at the top, and is seen first.</summary>
    public void Render(IReadOnlyList<IReadOnlyDictionary<string, object?>> setValues)
    {
        this.setValues = setValues;
        FillItems(setValues.Count - 1, setValues.Count);
    }

    /// <summary>Marks it in whichever set it is seen.</summary>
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
