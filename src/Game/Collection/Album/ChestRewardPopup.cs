namespace Kestrane.Ombrix;

/// <summary>Shows a pack of cards, which the player tears open.</summary>
public sealed class ChestRewardPopup : CardsRevealPopup
{
    private const string JOKER = "joker_card";

    /// <summary>The bags, with the largest number of cards for each.</summary>
    private static readonly (string Bag, int Cards)[] bags = [("packSmall", 3), ("packMedium", 5), ("packLarge", int.MaxValue)];

    private IReadOnlyList<IReadOnlyDictionary<string, object?>> cards = [];
    private IReadOnlyList<Dictionary<string, object?>> images = [];
    private string bag = bags[0].Bag, sign = "";
    private Pack? pack;
    private CardItem[] items = [];

    public event Action? OnBeginShowingRewards;

    protected override IReadOnlyList<CardItem> Duplicates => [.. items.Where((_, index) => IsDuplicateCard(cards[index]))];

    /// <param name="cardsData">"card_list": the cards with their new counts. "sign": the picture for the bag, from one of the pack's sets.</param>
    public Task Render(
        string packId, IReadOnlyDictionary<string, object?> cardsData, long blueStarsBalance,
        IReadOnlyList<Dictionary<string, object?>>? dynamicImages)
    {
        (cards, sign) = (cardsData.Records("card_list"), cardsData.Text("sign"));
        images = dynamicImages ?? [];
        string?[] pictures = [.. images.Select(image => image.GetValueOrDefault("image_address") as string)];
        bag = bags.FirstOrDefault(bag => pictures.Contains(bag.Bag), bags.First(bag => cards.Count <= bag.Cards)).Bag;
        playerBlueStarsBalance = blueStarsBalance;
        return Task.CompletedTask;
    }

    protected override async Task Reveal()
    {
        if (cards.Count == 0)
            return;

        pack = stage.Add(new PackLayout(bag, FindSign()));
        items = [.. cards.Select(_ => pack.Add(new CardItemLayout<CardItem>()))];
        await Task.WhenAll([pack.Dress(images), .. items.Zip(cards.Select(TellNewOnce), (item, card) => item.RenderCard(card))]);
        OnBeginShowingRewards.Raise();
        await pack.Open(items);
    }

    protected override Task TurnDuplicatesIntoStars() =>
        pack!.TurnIntoStars(Duplicates, Duplicates.Sum(item => item.Rarity), playerBlueStarsCounter);

    protected override void Clear()
    {
        if (pack.Exists())
            pack.SceneObject.Destroy();
        (pack, items) = (null, []);
    }

    /// <summary>Of two of the same card, only the first one is new.</summary>
    private IReadOnlyDictionary<string, object?> TellNewOnce(IReadOnlyDictionary<string, object?> card, int index) =>
        cards.Take(index).Any(other => other.Text("id") == card.Text("id")) ? new Dictionary<string, object?>(card) { ["isNew"] = false } : card;

    private static bool IsDuplicateCard(IReadOnlyDictionary<string, object?> card) => card.Number("count") > 1 && card.Text("id") != JOKER;

    /// <summary>The smallest bag always shows the sprout, and so do bags whose picture is missing.</summary>
    private string FindSign() => bag != bags[0].Bag && Host.Assets.HasPicture(sign) ? sign : "sprout";
}
