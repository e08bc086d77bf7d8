namespace Kestrane.Tolvik;

/// <summary>What a character looks like, by the names of its assets.</summary>
public sealed record CharactersData
{
    public string model_asset_name { get; init; } = "";
    public string page_asset_name { get; init; } = "";
    public string card_asset_name { get; init; } = "";
    public List<Dictionary<string, object?>> images { get; init; } = [];
}
