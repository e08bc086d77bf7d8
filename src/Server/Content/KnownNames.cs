using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Finds values in the content that have to be the name of something, and aren't: pictures, popups, models, characters, weekdays.</summary>
/// <param name="assets">The views, models and movements of the game that the content can name.</param>
/// <param name="prizes">The popups in which players collect their prizes.</param>
/// <param name="characters">The ids of all characters.</param>
internal sealed class KnownNames(string[] assets, string[] prizes, string[] characters, string contentFolder)
{
    /// <summary>The movement of a picture, which has an id. Other records have addresses on the web.</summary>
    private const string ADDRESS = "address";

    private const string FACE = "avatar";

    private static readonly string[] tabs = ["game", "island", "store", "collection", "characters", "sky"];

    /// <summary>The pictures that lie beside the server, if it came with a game; otherwise null.</summary>
    private readonly HashSet<string>? pictures = FindPictures(contentFolder);

    /// <summary>True also where the server can't know, because no game lies beside it.</summary>
    public bool HasPicture(string name) => pictures?.Contains(name) != false;

    public IEnumerable<string> FindUnknown(string place, JsonNode? node) => node switch
    {
        JsonArray entries => entries.SelectMany(entry => FindUnknown((entry as JsonObject)?["id"] is JsonValue id ? $"{place}, {id}" : place, entry)),
        JsonObject fields => fields.SelectMany(field => (field.Key != ADDRESS || fields.ContainsKey("id")) && KnownTo(field.Key) is var (kind, known)
            ? (field.Key == FACE ? FacesIn(field.Value) : NamesIn(field.Value)).Where(name => !known.Contains(name))
                .Select(name => $"{place}: There is no {kind} \"{name}\"{Spelling.Suggest(name, known)}")
            : FindUnknown(place, field.Value)),
        _ => [],
    };

    private (string Kind, IReadOnlyCollection<string> Known)? KnownTo(string field) => field switch
    {
        "popup_name" => ("popup for offers", [.. OfferPopups.OfSections, .. OfferPopups.OfGoods]),
        "tap_to_collect_popup_name" => ("popup for prizes", prizes),
        "weekdays" => ("day", Enum.GetNames<DayOfWeek>()),
        "badge_tab" => ("tab", tabs),
        FACE => ("character", characters),
        "active_characters" or "characters_priority" or "character" => ("character", characters),
        "model" or "page" or ADDRESS or "movement_animation_address" or "tile_addressables" or "grand_prize_tile_addressable"
            or "raffle_visualizer_addressable" or "partners_item_holder_addressable" => ("view", assets),
        "image_address" or "picture" when pictures != null => ("picture", pictures),
        _ => null,
    };

    private static IEnumerable<string> NamesIn(JsonNode? value) => (value as JsonArray ?? [value?.DeepClone()]).OfType<JsonValue>()
        .Where(name => name.GetValueKind() == JsonValueKind.String).Select(name => name.GetValue<string>()).Where(name => name.Length > 0);

    /// <summary>A face is a character, with or without a hat: "fox/topHat". Others come from the web.</summary>
    private static IEnumerable<string> FacesIn(JsonNode? value) =>
        NamesIn(value).Where(name => !name.Contains(':', StringComparison.Ordinal)).Select(name => name.Split('/')[0]);

    private static HashSet<string>? FindPictures(string contentFolder)
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "assets");
        if (!Directory.Exists(folder))
            return null;

        return new(((string[])[Path.Combine(folder, "pictures"), Path.Combine(folder, "drawings"), Path.Combine(contentFolder, "files")])
            .Where(Directory.Exists).SelectMany(from => Directory.GetFiles(from, "*", SearchOption.AllDirectories)
                .Select(file => Path.ChangeExtension(Path.GetRelativePath(from, file), null).Replace('\\', '/'))),
            StringComparer.OrdinalIgnoreCase);
    }
}
