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
        await Task.WhenAll([pack.Dress(images), .. items.Select((item, index) => item.RenderCard(Describe(index)))]);
        OnBeginShowingRewards.Raise();
        await pack.Open(items);
    }

    /// <summary>
    /// A new card that came twice brings stars for both, but the player sees that one stays. It shows its stars until all fly off, so that the
    /// numbers on the table always add up.
    /// </summary>
    protected override async Task TurnDuplicatesIntoStars()
    {
        IReadOnlyList<CardItem> doubles = Duplicates;
        CardItem[] kept = [.. doubles.Where(item => IsNew(Array.IndexOf(items, item)))];
        await Pack.TakeAway(doubles.Except(kept));
        foreach (CardItem card in kept)
            card.OnStarsLeave.Raise();
        await Pack.SendStars(doubles, doubles.Sum(item => item.Rarity), playerBlueStarsCounter);
    }

    protected override void Clear()
    {
        if (pack.Exists())
            pack.SceneObject.Destroy();
        (pack, items) = (null, []);
    }

    private Dictionary<string, object?> Describe(int index) => new(cards[index]) { ["isNew"] = IsNew(index) };

    /// <summary>
    /// The player had none before this pack. Whether they have opened the album since doesn't matter here. Of two of the same card, only the
    /// one that is turned over first is new: the last in the list.
    /// </summary>
    private bool IsNew(int index)
    {
        string id = cards[index].Text("id");
        return cards.Skip(index + 1).All(other => other.Text("id") != id)
            && cards[index].Number("count") == cards.Count(other => other.Text("id") == id);
    }

    private static bool IsDuplicateCard(IReadOnlyDictionary<string, object?> card) => card.Number("count") > 1 && card.Text("id") != JOKER;

    /// <summary>The smallest bag always shows the sprout, and so do bags whose picture is missing.</summary>
    private string FindSign() => bag != bags[0].Bag && Host.Assets.HasPicture(sign) ? sign : "sprout";
}
