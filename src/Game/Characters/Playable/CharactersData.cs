namespace Kestrane.Tolvik;

/// <summary>The names of a character's assets.</summary>
public sealed record CharactersData
{
    public string model_asset_name { get; init; } = "";
    public string page_asset_name { get; init; } = "";
    public string card_asset_name { get; init; } = "";
    public List<Dictionary<string, object?>> images { get; init; } = [];
}
