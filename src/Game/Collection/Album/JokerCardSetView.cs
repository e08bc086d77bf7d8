using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A set in the list of those that a joker can fill.</summary>
public sealed class JokerCardSetView : CardsView
{
    private const string TITLE_FORMAT = "{0} {1}/{2}";

    public string previouslyChosenCard { get; set; } = "";

    public override async Task Render(IReadOnlyDictionary<string, object?> setData, bool isPopup)
    {
        await base.Render(setData, isPopup);

        // The list may hold only the cards that are missing.
        var cards = setData.Records("cards");
        int missing = cards.Count(card => card.Number("count") == 0);
        setTitleText.Text = string.Format(
            CultureInfo.InvariantCulture, TITLE_FORMAT, setData.Text("name"), SetOfCollection.CARDS - missing, SetOfCollection.CARDS);
        for (int i = 0; i < Math.Min(cards.Count, cardUiItem.Count); i++)
            cardUiItem[i].SetNewBadgeActive(cards[i].Number("count") == 0);
        HighlightPreviousChosenCard();
    }

    public void HighlightPreviousChosenCard()
    {
        foreach (CardItemSelectable card in cardUiItem)
            card.PreviousCardEnableHighlight(previouslyChosenCard);
    }
}
