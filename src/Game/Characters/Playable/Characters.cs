namespace Kestrane.Tolvik;

/// <summary>All characters, in the order in which they are shown.</summary>
public sealed class Characters
{
    public const string CHARACTERS_DATA_KEY = "characters_data";

    /// <summary>The model for players who own no character yet.</summary>
    public const string FIRST_MODEL = "Characters/Fox";
    private const string FIRST_PAGE = "Pages/Fox";

    private static readonly string[] bundleClasses = ["Character", "Character_test"];
    private static readonly string[] itemClasses = ["CharacterItem", "CharacterItem_test"];

    private readonly Catalog catalog;
    private readonly GameHost host;
    private readonly List<Character> characters = [];

    public Characters(Catalog catalog, GameHost host)
    {
        this.catalog = catalog;
        this.host = host;
    }

    public event Action<Character, FeatureSource>? OnCharacterGranted;

    /// <summary>The characters' looks, by id.</summary>
    public Dictionary<string, CharactersData> CharactersData { get; private set; } = [];

    public int Count => characters.Count;
    public IReadOnlyList<Character> OwnedCharacters => characters.FindAll(character => character.isOwned);
    public Character this[int index] => characters[index];

    public int AvailableCharacter() => OwnedCharacters.Count;
    public Character? ById(string id) => characters.Find(character => character.id == id);
    public Character? ByAssetName(string assetName) => characters.Find(character => character.modelAssetName == assetName);

    /// <summary>The character that the player has chosen, or else the first one that they own.</summary>
    public Character? FindPlaying(Player player) => ById(player.character) ?? OwnedCharacters.FirstOrDefault();

    public string FindPlayingModel(Player player) => FindPlaying(player)?.modelAssetName ?? FIRST_MODEL;

    public List<Dictionary<string, object?>> ConvertCharactersToDictionary() =>
        characters.ConvertAll(character => character.ConvertCharacterToDictionary());

    /// <summary>Loads all characters, once at the start. Never throws: if a character is broken, those before it are kept.</summary>
    public async Task FetchAll(IReadOnlyList<HostedItem> inventory, TitleData titleData)
    {
        try
        {
            Dictionary<string, CharactersData> looks = CharactersData =
                Json.Read<Dictionary<string, CharactersData>>(titleData.GetValues([CHARACTERS_DATA_KEY])[CHARACTERS_DATA_KEY])!;
            HashSet<string> owned = [.. inventory.Where(item => itemClasses.Contains(item.ItemClass)).Select(item => item.ItemId)];
            var images = new List<Task>();
            foreach ((string id, CharactersData look) in looks)
                if (Make(id, look, owned.Contains(id)) is { } character)
                {
                    character.OnCharacterGranted += (granted, source) => OnCharacterGranted?.Invoke(granted, source);
                    images.Add(character.LoadImage());
                    characters.Add(character);
                }

            await Task.WhenAll(images);
        }
        catch (Exception failure)
        {
            host.Report("Not all characters could be read", failure);
            QualityEvents.Send("fetch_all_characters_failed", failure);
        }
    }

    /// <summary>Marks what the player owns, if that wasn't known when the characters were loaded.</summary>
    public void TakeOver(IReadOnlyList<HostedItem> inventory)
    {
        foreach (HostedItem item in inventory)
            ById(item.ItemId)?.TakeOver();
    }

    /// <summary>Reports how far a character's challenge has come.</summary>
    public void SendEvent(string eventName, string challengeType, string characterId, int current, int goal) => Send(
        "character", eventName, ("character_id", characterId), ("mission_type", challengeType), ("mission", $"{current}/{goal}"),
        ("character_unlock_count", AvailableCharacter()));

    /// <summary>Null for a character that the catalog doesn't have, or that no bundle grants.</summary>
    private Character? Make(string id, CharactersData look, bool isOwned)
    {
        if (catalog.Items.FirstOrDefault(known => known.ItemId == id && itemClasses.Contains(known.ItemClass)) is not { } item)
            return null;

        CatalogItem? bundle = catalog.Items.FirstOrDefault(known =>
            bundleClasses.Contains(known.ItemClass) && known.BundleItems.OfType<CharacterBundle>().Any(granted => granted.ItemId == id));
        if (bundle == null)
            return null;

        // A server that is newer than the game may have an animal that the game lacks: the first one stands in for it.
        if (!host.Assets.NamesOf<ILayout<Ombrix.Character>>().Contains(look.model_asset_name))
            look = look with { model_asset_name = FIRST_MODEL, page_asset_name = FIRST_PAGE };

        string name = Convert.ToString(
            Json.Read<Dictionary<string, object?>>(item.CustomData)!["name"], System.Globalization.CultureInfo.InvariantCulture)!;
        return new Character(id, bundle.ItemId!, name, look, isOwned, bundle.ResolvePrizes(null, 0, 1), host);
    }
}
