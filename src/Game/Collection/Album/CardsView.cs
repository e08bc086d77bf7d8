namespace Kestrane.Ombrix;

/// <summary>The cards of one set, and its prizes.</summary>
public class CardsView : Component, INavigateable, IShowsPictures
{
    /// <summary>The table for the cards, and the cards' layout.</summary>
    [SceneData] internal CardTable table = null!;
    [SceneData] internal ILayout<CardItemSelectable> cardLayout = null!;
    [SceneData] internal Label setTitleText = null!;
    [SceneData] internal Button? backButton;
    [SceneData] internal PrizePanel? prizePanel;

    /// <summary>The set's picture: that of its rarest card, unless the server has chosen another.</summary>
    [SceneData] internal Image? setImage;

    /// <summary>Has the colour of the set, with its pictures as a pattern.</summary>
    [SceneData] internal Rect? backdrop;

    public readonly SceneEvent OnSetComplete = new(), OnSetIncomplete = new();

    /// <summary>Raised with a card's id when the player has picked the card, or has seen that it is new.</summary>
    public event Action<string>? OnCardSelected, OnNotNewCards;

    /// <summary>One item for each card of the largest set that was shown so far.</summary>
    internal readonly List<CardItemSelectable> cardUiItem = [];

    private Rect? paper;
    private string shownDye = "";

    public SceneEvent OnBackButtonClick { get; } = new();
    public string setId { get; private set; } = "";

    public override void Created()
    {
        base.Created();
        backButton?.OnClick.Add(OnBackButtonClick.Raise);
    }

    /// <summary>Completes when all pictures are loaded.</summary>
    /// <param name="isPopup">Draws all cards as if the player had them.</param>
    public virtual async Task Render(IReadOnlyDictionary<string, object?> setData, bool isPopup)
    {
        setId = setData.Text("id");
        setTitleText.Text = setData.Text("name");
        List<IReadOnlyDictionary<string, object?>> cards = setData.Records("cards");
        Dress(setData.FindDye(), setData.FindPicture());
        (setData.Is("isCompleted") ? OnSetComplete : OnSetIncomplete).Raise();

        AddCards(cards.Count);
        table.Spread(cards.Count);
        List<Task> drawing = [];
        for (int i = 0; i < cardUiItem.Count; i++)
        {
            cardUiItem[i].ClearData();
            cardUiItem[i].SceneObject.SetActive(i < cards.Count);
            if (i >= cards.Count)
                continue;

            // Subscribed here, because the first set is rendered before this view is shown.
            cardUiItem[i].onNotNew = cardId => OnNotNewCards.Raise(cardId);
            drawing.Add(cardUiItem[i].RenderCard(cards[i], isPopup));
        }

        if (prizePanel.Exists())
            drawing.Add(SetPrizes(prizePanel, setData));
        if (setImage.Exists())
        {
            setImage.Picture = Host.Assets.FindPicture(setData.FindPicture()) ?? setImage.Picture;
            drawing.Add(this.ShowPictures(PicturePlaces.ImagesOf(setData)));
        }
        await Task.WhenAll(drawing);
    }

    /// <summary>The back key presses the back button.</summary>
    public void OnNavigation() => backButton?.Click();

    /// <summary>Creates card items until there are enough.</summary>
    internal void AddCards(int count)
    {
        while (cardUiItem.Count < count)
        {
            CardItemSelectable item = table.AddPlace().Add(cardLayout).At(Spot.Middle);
            item.OnSelected.Add(cardId => OnCardSelected.Raise(cardId));
            cardUiItem.Add(item);
        }
    }

    private void Dress(string dye, string picture)
    {
        if (!backdrop.Exists() || dye == shownDye)
            return;

        shownDye = dye;
        if (paper.Exists())
            paper.SceneObject.Destroy();
        paper = backdrop.WholePage(dye, Host.Assets.FindPicture(picture) == null ? [] : [picture]);
    }

    private static Task SetPrizes(PrizePanel panel, IReadOnlyDictionary<string, object?> setData) =>
        panel.Render(setData.GetValueOrDefault("prizes") as IReadOnlyDictionary<string, object?> ?? new Dictionary<string, object?>());
}
