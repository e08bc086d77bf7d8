using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// Finds what nothing reads in customised content: fields, settings and whole files whose names are wrong. They are no errors for those who
/// read the content, and what they were meant for is just missing.
/// </summary>
internal sealed class FieldCheck(Content content, ServerOptions options)
{
    /// <summary>What the content can name in the game. A test of the game writes this file.</summary>
    public const string FILE = "known.json";

    /// <summary>Files that are read entry by entry, so that nothing else knows the classes of their fields.</summary>
    private const string STORE = "store", CALENDAR = "calendar";

    /// <summary>The folder of the events whose further phases may have any field of the event's file.</summary>
    private const string PHASED = "treasure/";

    /// <summary>Folders whose files the server hands out as they are.</summary>
    private static readonly string[] folders = ["configurations", "files", "pages", "pictures", "loyalty/page"];

    /// <summary>How the game reads the files that the server hands out.</summary>
    private static readonly JsonDocumentOptions readingOfGame = new() { AllowTrailingCommas = true };

    public IEnumerable<string> FindProblems()
    {
        Known game = Json.Read<Known>(File.ReadAllText(Path.Combine(ServerOptions.OwnContent, FILE)));
        string[] characters = [.. content.Get<CatalogFile>("catalog").Characters.Select(character => character.Id)];
        var names = new KnownNames(game.Views, game.PrizePopups, characters, options.ContentFolder);
        var known = new KnownFields(game.Fields);
        foreach ((string name, Type type) in content.Classes)
            known.Add(Path.GetFileName(name), type, Json.Options, isWhole: true);
        known.Add(STORE, typeof(Terms), Json.Options, isWhole: true);
        known.Add(CALENDAR, typeof(CalendarFile), Json.Options, isWhole: true);
        foreach (string file in FindFiles(ServerOptions.OwnContent))
        {
            JsonNode? example = Read(ServerOptions.OwnContent, file);
            known.Add(Path.GetFileNameWithoutExtension(file), example);
            if (file.StartsWith(PHASED, StringComparison.Ordinal))
                known.Add(EventContent.MORE_PHASES, example);
        }

        string[] files = [.. FindFiles(options.ContentFolder)], unread = [.. files.Where(file => !content.FilesRead.ContainsKey(file))];
        IEnumerable<string> ownNames = FindFiles(ServerOptions.OwnContent).Select(own => Path.GetFileName(own)).Distinct();
        return unread.Select(file => $"{file}: Nothing reads this file{Spelling.Suggest(Path.GetFileName(file), ownNames)}")
            .Concat(files.Except(unread).SelectMany(
                file => known.FindUnknown(file, Path.GetFileNameWithoutExtension(file), Read(options.ContentFolder, file))))
            .Concat(files.Except(unread).SelectMany(file => names.FindUnknown(file, Read(options.ContentFolder, file))))
            .Concat(new CardBook(content).AllOf(season: 0).SelectMany(set => set.Cards.Where(card => !names.HasPicture(card.Picture))
                .Select(card =>
                    $"cards.json: \"{card.Name}\" of \"{set.Name}\" has no picture \"{card.Picture}\"; the set's \"pictures\" can name others")));
    }

    /// <summary>Finds broken files that the server itself doesn't read.</summary>
    public IEnumerable<string> FindBrokenFiles() => from file in folders.SelectMany(content.FindAll)
                                                    where Path.GetExtension(file.Path) == ".json"
                                                    let problem = FindFault(file.Path)
                                                    where problem != null
                                                    select $"{Path.GetRelativePath(options.ContentFolder, file.Path)}: {problem}";

    private static string? FindFault(string path)
    {
        try
        {
            using JsonDocument file = JsonDocument.Parse(File.ReadAllText(path), readingOfGame);
            return null;
        }
        catch (JsonException exception)
        {
            return exception.Message;
        }
    }

    private static IEnumerable<string> FindFiles(string folder) => Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories)
        .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
        .Where(file => file != FILE && !folders.Any(served => file.StartsWith(served + "/", StringComparison.Ordinal)))
        .Order(StringComparer.Ordinal);

    /// <summary>Returns null for a file that can't be read, which is reported elsewhere.</summary>
    private static JsonNode? Read(string folder, string file)
    {
        try
        {
            return JsonNode.Parse(File.ReadAllText(Path.Combine(folder, file)), documentOptions: Content.Reading);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <param name="Fields">See <see cref="KnownFields"/>.</param>
    /// <param name="Views">See <see cref="KnownNames"/>, also for <c>PrizePopups</c>.</param>
    internal sealed record Known(Dictionary<string, string[]> Fields, string[] Views, string[] PrizePopups);
}
