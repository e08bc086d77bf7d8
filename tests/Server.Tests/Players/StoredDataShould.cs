using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;

namespace Kestrane.Server.Tests;

/// <summary>
/// The file "stored.json" holds one document of each kind as the server has written it for players, by its class. If this test fails,
/// players would lose stored data: give the class its old names back, or let it read both. In the file, only the name of a class may
/// change.
/// </summary>
public class StoredDataShould
{
    private static readonly Assembly[] assemblies = [typeof(ServerHost).Assembly, typeof(DuelProgress).Assembly];

    public static TheoryData<string, string> Documents =>
        [.. JsonNode.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Players", "stored.json")))!.AsObject()
            .Select(document => (document.Key, document.Value!.ToJsonString(Json.Options)))];

    [Theory]
    [MemberData(nameof(Documents))]
    public void LoseNothingWhenItIsReadAndWrittenAgain(string name, string document)
    {
        Type type = assemblies.Select(assembly => assembly.GetType(name) ?? assembly.GetType($"Kestrane.Server.{name}"))
            .First(found => found != null)!;
        object read = JsonSerializer.Deserialize(document, type, Json.Options)!;
        AssertHolds(JsonSerializer.SerializeToNode(read, type, Json.Options), JsonNode.Parse(document), name);
    }

    /// <summary>Fields that were added since are allowed.</summary>
    private static void AssertHolds(JsonNode? written, JsonNode? before, string place)
    {
        if (before is JsonObject fields)
        {
            foreach ((string field, JsonNode? value) in fields)
                AssertHolds(written?[field], value, $"{place}.{field}");
        }
        else if (before is JsonArray entries)
        {
            Assert.Equal(entries.Count, (written as JsonArray)?.Count);
            for (int i = 0; i < entries.Count; i++)
                AssertHolds(written![i], entries[i], $"{place}[{i}]");
        }
        else
        {
            Assert.True(JsonNode.DeepEquals(before, written), $"{place} was {before}, and is {written?.ToString() ?? "lost"}");
        }
    }
}
