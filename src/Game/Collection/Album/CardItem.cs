using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A card of the album, with its rarity, its number of copies, and whether it is new.</summary>
public class CardItem : Component, IPackCard, IShowsPictures
{
    /// <summary>The key that marks a card that a friend has sent, and that waits in the post.</summary>
    public const string IS_IN_POST = "isInPost";

    [SceneData] internal FramedCard card = null!;

    /// <summary>Shown behind the card's picture, if the server has chosen one for the set.</summary>
    [SceneData] internal Image scenery = null!;

    /// <summary>The kind of card: of a chase or of the album; a joker or a regular card.</summary>
    public readonly SceneEvent OnMidChaseCard = new(), OnSeasonalCard = new(), OnConsumableCard = new(), OnRegularCard = new();

    /// <summary>Raised when the card is a duplicate, and is about to become stars.</summary>
    public readonly SceneEvent onDuplicatedCardGiven = new();

    /// <summary>Raised when the stars of a card fly off, and the card stays.</summary>
    public readonly SceneEvent OnStarsLeave = new();
    public readonly SceneEvent OnRendered = new();

    [SceneData] internal Label duplicateAmountText = null!;

    private int renders;

    /// <summary>Called with the id of a new card that the player has now seen.</summary>
    public Action<string>? onNotNew { get; set; }
    public string CardId { get; protected set; } = "";
    public int Rarity => card.Rarity;

    /// <summary>Completes when the card's picture is loaded.</summary>
    /// <param name="overrideCountCheck">Draws the card as if the player had it, for views of a single card.</param>
    public virtual async Task RenderCard(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck = false)
    {
        int render = ++renders;
        CardId = cardData.Text("id");
        (int count, bool isNew) = (cardData.Number("count"), cardData.Is("isNew"));
        card.Render(new CardFace(
            cardData.Text("name"), Picture: null, cardData.FindRarity(), overrideCountCheck ? 1 : Math.Max(count, 0),
            IsNew: count > 0 ? isNew : overrideCountCheck));
        if (!overrideCountCheck)
        {
            card.several.SceneObject.SetActive(count > 1);
            card.count.Text = $"x{count}";
            if (isNew && count > 0)
                onNotNew?.Invoke(CardId);
        }

        OnRendered.Raise();
        (cardData.Is("isConsumable") ? OnConsumableCard : OnRegularCard).Raise();
        (cardData.Is("isMidChase") ? OnMidChaseCard : OnSeasonalCard).Raise();
        Task<Picture?[]> others = this.ShowPictures([.. cardData.Records("dynamicImages").OfType<Dictionary<string, object?>>()]);
        Picture? picture = await LoadPicture(cardData);
        await others;
        if (render != renders || !card.Exists())
            return;

        card.picture.Picture = picture;

        // A missing card shows only its shadow.
        scenery.Rect.Parent!.SceneObject.SetActive(scenery.Picture != null && (count > 0 || overrideCountCheck));
    }

    public void SetNewBadgeActive(bool active) => card.isNew.SceneObject.SetActive(active);

    /// <summary>Marks a card that the player hasn't got yet, in views that draw all cards as if they had them.</summary>
    public void MarkAsNeeded(IReadOnlyDictionary<string, object?> cardData)
    {
        card.newsText.Text = cardData.Is(IS_IN_POST) ? "Post" : "Need";
        SetNewBadgeActive(cardData.Number("count") == 0);
    }

    /// <summary>Calls the card new, whatever it was called before.</summary>
    public void MarkAsNew()
    {
        card.newsText.Text = FramedCard.NEW;
        SetNewBadgeActive(active: true);
    }

    /// <summary>Shows how many stars the duplicate is worth, until the card is rendered anew.</summary>
    public void ShowDuplicate()
    {
        duplicateAmountText.Text = $"+{Rarity}";
        onDuplicatedCardGiven.Raise();
    }

    /// <summary>Sends the stars that a duplicate is worth to the counter.</summary>
    public Task StartA2B(Counter stars) => this.MiddleJoy(Currencies.BLUE_STARS, Rarity, stars);

    public void LayFaceDown() => card.LayFaceDown();

    public Task TurnOver(float seconds) => card.TurnOver(seconds);

    private async Task<Picture?> LoadPicture(IReadOnlyDictionary<string, object?> cardData) =>
        cardData.Records("dynamicImages") is [var image, ..] ? await Pictures.Of(Host).LoadSprite(image) : null;
}
