using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

/// <summary>The server tells authors of content about fields that nothing reads. Many are read by the game only, so it has a list of these.</summary>
public sealed partial class KnownNamesShould
{
    private static readonly JsonSerializerOptions reading = new(JsonSerializerOptions.Default) { IncludeFields = true };

    private static readonly string[] folders = ["Characters/", "Pages/", "Partners/"];

    /// <summary>The server has classes of its own for these.</summary>
    private static readonly string[] readByServer = ["items", "pillars"];

    [Fact]
    public void BeOnTheServersList()
    {
        var known = new KnownFields();
        IEnumerable<Type> types = typeof(Client).Assembly.GetTypes().Concat(typeof(Mission).Assembly.GetTypes());
        foreach (Type type in types.Where(IsOfContent).OrderBy(type => type.FullName, StringComparer.Ordinal))
            known.Add(owner: null, type, reading);
        known.Add("store", typeof(ServerStoreItem), reading);
        known.Add("limits", typeof(ServerCustomData), reading);
        known.Add("images", typeof(ChosenPicture), reading);

        string root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "Furrowmint.slnx")))
            root = Path.GetDirectoryName(root)!;
        string list = Path.Combine(root, "src", "Server", "Content", FieldCheck.FILE);
        HashSet<string> owners = [.. Directory.GetFiles(Path.GetDirectoryName(list)!, "*.json", SearchOption.AllDirectories)
            .Where(file => file != list).SelectMany(file => FindOwners().Matches(File.ReadAllText(file)))
            .Select(owner => owner.Groups[1].Value).Except(readByServer), "store", "variants"];
        string fields = string.Join(",\n", known.Write()
            .Where(record => owners.Contains(record.Key.Split('/')[0]))
            .Select(record => $"    \"{record.Key}\": {JsonSerializer.Serialize(record.Value)}"));
        using var game = new HeadlessGame(typeof(Client).Assembly);
        string views = JsonSerializer.Serialize(FindViews(game, Path.Combine(root, "src", "Game")));
        string prizes = JsonSerializer.Serialize(game.Host.Assets.NamesOf<ILayout<RewardClaimPopup>>().Order(StringComparer.Ordinal));
        string found = $"{{\n  \"Fields\": {{\n{fields}\n  }},\n  \"Views\": {views},\n  \"PrizePopups\": {prizes}\n}}\n";
        string written = File.ReadAllText(list).ReplaceLineEndings("\n");
        if (found == written)
            return;

        File.WriteAllText(list, found);
        Assert.Fail($"{list} was outdated, and has been written again. Commit it.");
    }

    /// <summary>Only a server that came with a game knows its pictures.</summary>
    [Fact]
    public void IncludeThePicturesOfTheGame()
    {
        var names = new KnownNames([], [], [], contentFolder: "");
        JsonNode store = JsonNode.Parse(
            """[{ "id": "crate", "images": [{ "id": "badge", "image_address": "racoon" }, { "id": "goods", "image_address": "raccoon" }] }]""")!;
        Assert.Equal(["store.json, crate, badge: There is no picture \"racoon\". Is it \"raccoon\"?"], names.FindUnknown("store.json", store));
        Assert.Equal((true, false), (names.HasPicture("Cards/card_1_9"), names.HasPicture("Cards/card_1_10")));
    }

    /// <summary>The assets that content names: those of the scenes, the characters and the movements. Some are made by their names.</summary>
    private static IEnumerable<string> FindViews(HeadlessGame game, string code)
    {
        string[] words = [.. Directory.GetFiles(code, "*.cs", SearchOption.AllDirectories)
            .Where(file => Path.GetFileName(file) is "TrailTileLayouts.cs" or "Movements.cs")
            .SelectMany(file => FindWords().Matches(File.ReadAllText(file))).Select(word => word.Groups[1].Value).Distinct()];
        string[] names = [.. words, .. words.SelectMany(first => words.Select(second => first + second))];
        return game.Host.Assets.NamesOf<object>().Where(name => folders.Any(folder => name.StartsWith(folder, StringComparison.Ordinal)))
            .Concat(names.Where(name => new TrailTileLayouts().Make(name) != null).Select(name => "Trail/" + name))
            .Concat(names.Where(name => new Movements().Make(name) != null).Select(name => "Movements/" + name))
            .Distinct().Order(StringComparer.Ordinal);
    }

    /// <summary>Fields that hold records in the server's own content. Others hold answers to calls, which no content contains.</summary>
    [GeneratedRegex("\"(\\w+)\": \\[?\\s*\\{")]
    private static partial Regex FindOwners();

    [GeneratedRegex("\"(\\w+)\"")]
    private static partial Regex FindWords();

    /// <summary>Views read these fields by their names.</summary>
    private sealed record ChosenPicture(string id, string image_address, string image_url, string address, List<ChosenVariant> variants);

    private sealed record ChosenVariant(int variant, string id, string image_address, string image_url, string address);

    /// <summary>Records of the content have fields that begin with a small letter. Other classes don't.</summary>
    private static bool IsOfContent(Type type)
    {
        if (!type.IsVisible || type.IsAbstract || type.IsEnum || type.IsGenericTypeDefinition
            || type.Namespace != typeof(Client).Namespace || type.IsAssignableTo(typeof(Delegate)))
            return false;

        try
        {
            JsonTypeInfo info = reading.GetTypeInfo(type);
            return info.Kind == JsonTypeInfoKind.Object && info.Properties.Count > 0 && info.Properties.All(field => char.IsLower(field.Name[0]));
        }
        catch (Exception exception) when (exception is InvalidOperationException or NotSupportedException)
        {
            return false;
        }
    }
}
