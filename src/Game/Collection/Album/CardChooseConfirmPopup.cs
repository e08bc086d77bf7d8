namespace Kestrane.Ombrix;

public class CardChooseConfirmPopup : AreYouSurePopup
{
    [SceneData] internal CardItem cardItem = null!;

    /// <param name="overrideCountCheck">Draws the card as if the player had it.</param>
    public virtual void Render(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck)
    {
        cardItem.RenderCard(cardData, overrideCountCheck).Forget("Showing a card");

        // A missing card has no "new" badge.
        cardItem.SetNewBadgeActive(overrideCountCheck && cardData.Number("count") == 0);
    }
}
