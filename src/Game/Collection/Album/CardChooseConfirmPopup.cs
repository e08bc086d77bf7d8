namespace Kestrane.Ombrix;

public class CardChooseConfirmPopup : AreYouSurePopup
{
    [SceneData] internal CardItem cardItem = null!;

    /// <summary>Says what the player gives the joker for. Null where no joker is given.</summary>
    [SceneData] internal Label? deal;

    /// <param name="overrideCountCheck">Draws the card as if the player had it.</param>
    public virtual void Render(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck)
    {
        cardItem.RenderCard(cardData, overrideCountCheck).Forget("Showing a card");

        cardItem.MarkAsNeeded(cardData);
        deal?.Text = cardData.Number("count") > 0 ? "You have this card already! Use your joker for it?"
            : cardData.Is(CardItem.IS_IN_POST) ? "A friend has sent you this card: it waits in your post! Use your joker for it?"
            : "Your joker becomes this card.";
    }
}
