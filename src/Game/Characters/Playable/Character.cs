namespace Kestrane.Tolvik;

public sealed class Character
{
    private readonly GameHost host;

    internal Character(string id, string bundleId, string name, CharactersData look, bool isOwned, Dictionary<string, object?> prizes, GameHost host)
    {
        this.host = host;
        this.id = id;
        this.bundleId = bundleId;
        this.name = name;
        this.isOwned = isOwned;
        this.prizes = prizes;
        modelAssetName = look.model_asset_name;
        pageAssetName = look.page_asset_name;
        cardAssetName = look.card_asset_name;
        images = look.images;
    }

    public string id { get; }

    /// <summary>The bundle that grants the character.</summary>
    public string bundleId { get; }
    public string name { get; }
    public string modelAssetName { get; }
    public string cardAssetName { get; }
    public string pageAssetName { get; }
    public IReadOnlyList<Dictionary<string, object?>> images { get; }

    /// <summary>The picture on the character's card; null until it is loaded.</summary>
    public Picture? sprite { get; private set; }
    public bool isOwned { get; private set; }

    /// <summary>The character can be won in a challenge now.</summary>
    public bool hasRunningLiveop { get; set; }
    public bool isLocked => !isOwned && !hasRunningLiveop;

    public Dictionary<string, object?> prizes { get; }

    public event Action<Character, FeatureSource>? OnCharacterGranted;

    public Dictionary<string, object?> ConvertCharacterToDictionary() => new()
    {
        ["id"] = id,
        ["name"] = name,
        ["modelAssetName"] = modelAssetName,
        ["sprite"] = sprite,
        ["cardAssetName"] = cardAssetName,
        ["pageAssetName"] = pageAssetName,
        ["isLocked"] = isLocked,
        ["prizes"] = prizes
    };

    /// <summary>Puts the name where other prizes have their amount.</summary>
    public Dictionary<string, object?> DescribeAsPrize() => new(ConvertCharacterToDictionary()) { ["text"] = name };

    /// <summary>The player has owned it before.</summary>
    internal void TakeOver() => isOwned = true;

    public void GrantCharacter(FeatureSource source)
    {
        TakeOver();
        OnCharacterGranted?.Invoke(this, source);
    }

    /// <summary>Loads the picture, which then stays in memory.</summary>
    public async Task LoadImage() => sprite = await host.Assets.Load<Picture>(cardAssetName) ?? sprite;
}
