/*
 * Shows a set's title and cards in the joker's list and highlights the picked card. JokerScroll
 * sets previouslyChosenCard before it calls Render, and calls HighlightPreviousChosenCard itself
 * when the choice changes later.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>One set in the list from which the player picks a card for a joker.</summary>
public sealed class JokerCardSetView : CardsView
{
    private const string TITLE_FORMAT = "{0} {1}/{2}";

    public string previouslyChosenCard { get; set; } = "";

    public override async Task Render(IReadOnlyDictionary<string, object?> setData, bool isPopup)
    {
        await base.Render(setData, isPopup);

        var cards = setData.Records("cards");
        // A set named "Forest" with 3 of 9 cards gives "Forest 3/9".
        setTitleText.Text = string.Format(
            CultureInfo.InvariantCulture, TITLE_FORMAT, setData.Text("name"), setData.Number("cardsCount"), setData.Number("totalCardCount"));
        // The number of records and of card views can differ, so the loop stops at the shorter
        // list.
        for (int i = 0; i < Math.Min(cards.Count, cardUiItem.Count); i++)
            cardUiItem[i].MarkAsNeeded(cards[i]);
        HighlightPreviousChosenCard();
    }

    /// <summary>
    /// The loop casts each item, so cardUiItem may hold nothing but CardItemSelectable, which is
    /// what JokerCardSetLayout provides a layout for.
    /// </summary>
    public void HighlightPreviousChosenCard()
    {
        foreach (CardItemSelectable card in cardUiItem)
            card.PreviousCardEnableHighlight(previouslyChosenCard);
    }
}
