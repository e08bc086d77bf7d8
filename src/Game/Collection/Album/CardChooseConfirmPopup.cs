namespace Kestrane.Ombrix;

/// <summary>Asks about one card.</summary>
public class CardChooseConfirmPopup : AreYouSurePopup
{
    [SceneData] internal CardItem cardItem = null!;

    /// <param name="overrideCountCheck">The card is drawn as if the player had it.</param>
    public virtual void Render(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck)
    {
        cardItem.RenderCard(cardData, overrideCountCheck).Forget("Showing a card");

        // An empty place has nothing new in it.
        cardItem.SetNewBadgeActive(overrideCountCheck && cardData.Number("count") == 0);
    }
}
