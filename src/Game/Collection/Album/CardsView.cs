namespace Kestrane.Ombrix;

/// <summary>The cards of one set, and what they bring together.</summary>
public class CardsView : Component, INavigateable, IShowsPictures
{
    /// <summary>Where they lie, and what each of them looks like.</summary>
    [SceneData] internal CardTable table = null!;
    [SceneData] internal ILayout<CardItemSelectable> cardLayout = null!;
    [SceneData] internal Label setTitleText = null!;
    [SceneData] internal Button? backButton;
    [SceneData] internal PrizePanel? prizePanel;

    /// <summary>Stands for the whole set: its rarest card, unless the server has another picture.</summary>
    [SceneData] internal Image? setImage;

    /// <summary>Has the colour of the set, with its pictures strewn over it.</summary>
    [SceneData] internal Rect? backdrop;

    public readonly SceneEvent OnSetComplete = new(), OnSetIncomplete = new();

    /// <summary>With a card's id: the player has picked it, or has now seen that it is new.</summary>
    public event Action<string>? OnCardSelected, OnNotNewCards;

    /// <summary>As many as the largest set had that was seen here.</summary>
    internal readonly List<CardItemSelectable> cardUiItem = [];

    private Image? paper;
    private string shownDye = "";

    public SceneEvent OnBackButtonClick { get; } = new();
    public string setId { get; private set; } = "";

    public override void Created()
    {
        base.Created();
        backButton?.OnClick.Add(OnBackButtonClick.Raise);
    }

    /// <summary>Ends when all pictures are there.</summary>
    /// <param name="isPopup">All cards are drawn as if the player had them.</param>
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

            // The first set is filled before this view has ever been seen.
            cardUiItem[i].onNotNew = cardId => OnNotNewCards.Raise(cardId);
            drawing.Add(cardUiItem[i].RenderCard(cards[i], isPopup));
        }

        if (prizePanel.Exists())
            drawing.Add(SetPrizes(prizePanel, setData));
        if (setImage.Exists())
        {
            setImage.Picture = Host.Assets.FindPicture(setData.FindPicture()) ?? setImage.Picture;
            drawing.Add(this.ShowPictures(setData.GetValueOrDefault("dynamicImages") as IReadOnlyList<Dictionary<string, object?>>));
        }
        await Task.WhenAll(drawing);
    }

    /// <summary>The back key: as if the player had pressed the button.</summary>
    public void OnNavigation() => backButton?.Click();

    /// <summary>Until there are so many.</summary>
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
        paper = backdrop.Page(dye, Host.Assets.FindPicture(picture) == null ? [] : [picture]);
    }

    private static Task SetPrizes(PrizePanel panel, IReadOnlyDictionary<string, object?> setData) =>
        panel.Render(setData.GetValueOrDefault("prizes") as IReadOnlyDictionary<string, object?> ?? new Dictionary<string, object?>());
}
