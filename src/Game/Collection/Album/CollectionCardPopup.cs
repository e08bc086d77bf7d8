/*
 * Supplies the steps for a single card that CardsRevealPopup plays in order. Render must come
 * first, as it draws the card and stores the count that decides whether there is a duplicate.
 * Reveal then turns the card over, and only a duplicate goes on to send its stars to the counter.
 */
namespace Kestrane.Ombrix;

/// <summary>Shows a card that the player has just got, and turns it over.</summary>
public sealed class CollectionCardPopup : CardsRevealPopup
{
    private const float TURN_SECONDS = 0.4f, ARRIVE_SECONDS = 0.3f;
    private const int GREAT_RARITY = 4;

    [SceneData] internal CardItem cardItem = null!;
    [SceneData] internal Label title = null!;
    [SceneData] internal SoundSource turn = null!;

    private int count;

    /// <summary>
    /// The count includes the new copy: 1 means a new card, and 2 already makes a duplicate.
    /// </summary>
    protected override IReadOnlyList<CardItem> Duplicates => count > 1 ? [cardItem] : [];

    /// <summary>Completes when the card's picture is loaded.</summary>
    /// <param name="cardData">With the player's new number of copies.</param>
    public async Task Render(
        IReadOnlyDictionary<string, object?> cardData, IReadOnlyList<Dictionary<string, object?>>? dynamicImages, long blueStarsBalance)
    {
        title.Text = cardData.Number("count") < 2 ? "A new card!" : "Another one!";
        (count, playerBlueStarsBalance) = (cardData.Number("count"), blueStarsBalance);
        await Task.WhenAll(this.ShowPictures(dynamicImages), cardItem.RenderCard(cardData, overrideCountCheck: true));
        cardItem.SetNewBadgeActive(count < 2);
    }

    protected override async Task Reveal()
    {
        // Turned down before it is shown, so that its face isn't seen early.
        cardItem.LayFaceDown();
        cardItem.Show();
        await stage.Animate(ARRIVE_SECONDS, stage.SetScale, new Curve((0f, 0f), (0.7f, 1.08f), (1f, 1f)));
        turn.Play();
        await cardItem.TurnOver(TURN_SECONDS);
        if (cardItem.Rarity >= GREAT_RARITY)
            cardItem.BigJoy(sound: "jackpot").Forget("Showing joy");
        else
            cardItem.SmallJoy(cardItem.Rarity);
    }

    protected override async Task TurnDuplicatesIntoStars()
    {
        await cardItem.StartA2B(playerBlueStarsCounter);
        cardItem.Hide();
    }

    /// <summary>
    /// Nothing to remove: the layout builds the card once, and Reveal lays it face down and shows
    /// it again.
    /// </summary>
    protected override void Clear()
    {
    }
}
