namespace Kestrane.Stage;

/// <summary>The data of an album, as its views need them. Some sets are complete, and others have only a few cards.</summary>
public static class SampleAlbum
{
    private const int CARDS = 9;

    private static readonly int[] rarities = [1, 1, 1, 2, 2, 3, 3, 4, 5];

    private static readonly (string Name, string Cards)[] sets =
    [
        ("Barnyard", "Chick Carrot Corn Milk Rooster Piglet Ram Tractor Pony"),
        ("Coral Bay", "Shell Shrimp Pufferfish Lobster Squid Jellyfish Otter Shark Mermaid"),
        ("Sweet Shop", "Cookie Candy Lollipop Doughnut Cupcake Custard Pancakes Sundae Party_cake"),
        ("Funfair", "Popcorn Yo-yo Kite Hot_dog Skittles Coaster Big_top Carousel Giant_teddy"),
        ("Pirate Cove", "Hook Coconut Sailor's_knot Compass Canoe Parrot Cutlasses Black_flag Lost_crown"),
        ("Whisperwood", "Toadstool Chestnut Maple_leaf Squirrel Hedgehog Owl Deer Fairy Unicorn"),
        ("Island Band", "Maracas Drum Flute Banjo Trumpet Accordion Violin Saxophone Red_guitar"),
        ("Star Voyage", "Moon Telescope Comet Satellite Robot Saturn Saucer Alien Astronaut"),
        ("Lost World", "Bone Fern Nest Lizard Crocodile Dodo Mammoth Longneck King_Rex"),
        ("Dragon's Hoard", "Candle Vase Old_key Potion Bow Magic_wand Crystal_ball Genie Dragon"),
    ];

    public static Dictionary<string, object?> Prizes => new() { ["GM"] = 20L, ["ST"] = 60L, ["ConsumableCard"] = Joker };

    private static Dictionary<string, object?> Joker => new()
    {
        ["id"] = "joker_card",
        ["name"] = "Joker",
        ["isConsumable"] = true,
        ["dynamicImages"] = SamplePictures.Only("card_image", "joker")
    };

    /// <param name="number">The set's number, from 1 to 10. The last set is there for a limited time.</param>
    /// <param name="owned">The number of cards that the player has. They are the most common ones.</param>
    /// <param name="newCards">The number of new cards, which are the last ones of those that the player has.</param>
    public static Dictionary<string, object?> Set(int number, int owned, int newCards = 0) => new()
    {
        ["id"] = $"set_{number}",
        ["name"] = sets[number - 1].Name,
        ["cards"] = Enumerable.Range(1, CARDS)
            .Select(card => Card(number, card, card > owned ? 0 : card % 4 == 1 ? 3 : 1, card <= owned && card > owned - newCards)).ToList(),
        ["cardsCount"] = owned,
        ["totalCardCount"] = CARDS,
        ["isNewCompleted"] = false,
        ["isNewUnlocked"] = false,
        ["prizes"] = Prizes,
        ["isCompleted"] = owned == CARDS,
        ["setType"] = number > CARDS ? "mid_chase" : "seasonal",
    };

    public static Dictionary<string, object?> Card(int set, int number, int count = 1, bool isNew = false) => new()
    {
        ["id"] = $"card_{set}_{number}",
        ["rarity"] = rarities[number - 1],
        ["name"] = sets[set - 1].Cards.Split(' ')[number - 1].Replace('_', ' '),
        ["setId"] = $"set_{set}",
        ["count"] = count,
        ["isNew"] = isNew,
        ["isConsumable"] = false,
        ["isMidChase"] = set > CARDS,
        ["dynamicImages"] = SamplePictures.Only("card_image", $"Cards/card_{set}_{number}"),
    };

    /// <summary>Returns the data of all sets, in any order.</summary>
    public static Dictionary<string, object?> Collection(params IEnumerable<Dictionary<string, object?>> sets) =>
        new() { ["sets"] = sets.ToDictionary(set => (string)set["id"]!, set => (object?)set) };
}
