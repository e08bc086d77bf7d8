using System.Reflection;
using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.App;

/// <summary>Checks that the documents for contributors match the code.</summary>
public sealed class DocumentsShould
{
    internal static readonly string Root = FindRoot();

    /// <summary>The folders that paths in the documents may be relative to.</summary>
    private static readonly string[] places = ["", "src", "src/Game", "src/Server", "src/Server/Content"];

    /// <summary>The text of each source file, without its comments.</summary>
    private static readonly (string Folder, string Text)[] sources =
    [
        .. from place in (string[])["src", "tests", "bench"]
           from file in Directory.EnumerateFiles(Path.Combine(Root, place), "*.cs", SearchOption.AllDirectories)
           where !Regex.IsMatch(file, @"[\\/](bin|obj)[\\/]")
           select (Path.GetDirectoryName(file)!, Regex.Replace(File.ReadAllText(file), "^ *//.*$", "", RegexOptions.Multiline)),
    ];

    /// <summary>Every file, folder, class or other name that a document writes as code must exist.</summary>
    [Theory]
    [InlineData("docs/architecture.md")]
    [InlineData("docs/words.md")]
    [InlineData("docs/kept-names.md")]
    [InlineData("CONTRIBUTING.md")]
    public void NameOnlyWhatExists(string document)
    {
        string text = Regex.Replace(
            File.ReadAllText(Path.Combine(Root, document)), "^ *```.*?^ *```", "", RegexOptions.Singleline | RegexOptions.Multiline);
        HashSet<string> words = [.. sources.SelectMany(source => WordsOf(source.Text))];
        words.UnionWith(Directory.EnumerateFiles(Path.Combine(Root, "src/Server/Content"), "*.json", SearchOption.AllDirectories)
            .SelectMany(file => WordsOf(File.ReadAllText(file))));

        string[] named = [.. Regex.Matches(text, "`([^`]+)`").Select(code => code.Groups[1].Value).Distinct()];
        Assert.NotEmpty(named);
        string[] gone = [.. named.Where(name => !IsThere(name.Split(' ')[0]) && !WordsOf(name).All(words.Contains))];
        Assert.Empty(gone);
    }

    /// <summary>Each event, currency and place must have all its names in one line of "words.md".</summary>
    [Fact]
    public void ListAllNamesOfAThingTogether()
    {
        using var game = new PlayedBoard();
        string[] lines = File.ReadAllLines(Path.Combine(Root, "docs/words.md"));
        var things = new List<(string Id, string[] Names)>();
        things.AddRange(
            from known in game.Server.Get<TimedEvents>().All
            where known.GetType().Assembly == typeof(TimedEvent).Assembly
            select (known.Id, (string[])[TitleOf(known), Find(known.GetType(), "src/Server"), known.File + ".json", .. known.OwnCurrencies]));
        things.AddRange(game.Managers.Features.Parts.OfType<ILiveopsManager>()
            .Select(known => (known.LiveopsID, (string[])[Find(known.GetType(), "src/Game")])));
        things.AddRange(typeof(Currencies).GetFields().Select(code => ((string)code.GetValue(null)!, (string[])[code.Name])));
        things.AddRange(game.Server.Get<Content>().Get<NewPlayerFile>("new-player").Currencies.Select(code => (code, Array.Empty<string>())));
        things.AddRange(game.Router.menuTabs.tabs.Select(tab => (tab.id, Array.Empty<string>())));
        things.AddRange(
            from type in typeof(PopUp).Assembly.GetTypes()
            where !type.IsAbstract && (type.IsAssignableTo(typeof(SceneLayout)) || type.IsAssignableTo(typeof(IslandLayout)))
            select (type.GetCustomAttribute<AssetAttribute>()!.Name, (string[])[Find(type, "src/Game")]));

        string[] missing =
        [
            .. from thing in things
               let names = thing.Names.Prepend($"| `{thing.Id}` |").ToArray()
               where !lines.Any(line => names.All(name => line.Contains(name, StringComparison.Ordinal)))
               select string.Join(" and ", names),
        ];
        Assert.True(missing.Length == 0, "docs/words.md lacks lines with\n" + string.Join('\n', missing));
    }

    /// <summary>
    /// A search for a currency's constant misses places that use its code instead. The codes are also names of pictures, and "PC" is also
    /// the name of a device type.
    /// </summary>
    [Fact]
    public void CallCurrenciesByTheirConstants()
    {
        string codes = string.Join('|', typeof(Currencies).GetFields().Select(code => code.GetValue(null)));
        string[] texts =
        [
            .. from source in sources
               where source.Folder.StartsWith(Path.Combine(Root, "src"), StringComparison.Ordinal)
                   && !source.Text.Contains("class " + nameof(Currencies), StringComparison.Ordinal)
               from text in Regex.Matches(source.Text, $@"(?<!PictureId\(|pictureId: |GetName\(\) => )""({codes})""")
               select $"{source.Folder}: {text}",
        ];
        Assert.Empty(texts);
    }

    private static string TitleOf(TimedEvent known) => (string?)(known.Template["base_config"] ?? known.Template["config"])!["title"] ?? "";

    /// <summary>The class with its folder, such as "Liveops/Dice/DiceEventsManager".</summary>
    private static string Find(Type type, string place)
    {
        string top = Path.Combine(Root, place);
        string folder = sources.First(source => source.Folder.StartsWith(top, StringComparison.Ordinal) && Declares(source.Text, type.Name)).Folder;
        return $"{Path.GetRelativePath(top, folder).Replace('\\', '/')}/{type.Name}";
    }

    private static bool IsThere(string path) => places.Select(place => Path.GetFullPath(Path.Combine(Root, place, path))).Any(full =>
        path.Contains('/') && Path.GetDirectoryName(full) is { } folder
        && (Path.Exists(full) || sources.Any(source => source.Folder == folder && Declares(source.Text, Path.GetFileName(full)))));

    private static bool Declares(string source, string name) =>
        Regex.IsMatch(source, $@"\b(class|record|struct|interface|enum) {Regex.Escape(name)}\b");

    private static IEnumerable<string> WordsOf(string text) => Regex.Matches(text, @"\w+").Select(word => word.Value);

    private static string FindRoot()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Furrowmint.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        return folder;
    }
}
