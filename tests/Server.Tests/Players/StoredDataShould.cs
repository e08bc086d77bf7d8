using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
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
        Type type = FindType(name);
        object read = JsonSerializer.Deserialize(document, type, Json.Options)!;
        AssertHolds(JsonSerializer.SerializeToNode(read, type, Json.Options), JsonNode.Parse(document), name);
    }

    /// <summary>All classes are found with which the server reads and writes players' documents.</summary>
    [Fact]
    public void HaveASampleOfEachKind()
    {
        Module server = typeof(ServerHost).Module;
        using var program = new PEReader(File.OpenRead(server.FullyQualifiedName));

        // Each generic method that is called somewhere stands in this table, with its type arguments.
        int calls = program.GetMetadataReader().GetTableRowCount(TableIndex.MethodSpec);
        Type[] any = [.. Enumerable.Repeat(typeof(object), 9)];
        IEnumerable<Type> written = Enumerable.Range(1, calls)
            .Select(row => server.ResolveMethod(MetadataTokens.GetToken(MetadataTokens.MethodSpecificationHandle(row)), any, any)!)
            .Where(method => method.DeclaringType == typeof(PlayerSession) || (method.DeclaringType != typeof(Notifications)
                && method.GetParameters().Any(parameter => parameter.ParameterType == typeof(PlayerSession))))
            .SelectMany(method => method.GetGenericArguments());
        IEnumerable<Type> progress = server.GetTypes().Where(type => type.IsAssignableTo(typeof(TimedEvent)))
            .SelectMany(type => type.BaseType!.GetGenericArguments()).Where(type => !type.IsGenericParameter);
        Assert.Empty(written.Concat(progress).SelectMany(FindOwn).Except(Documents.Select(document => Plain(FindType(document.Data.Item1)))));
    }

    private static Type FindType(string name) => assemblies
        .Select(assembly => assembly.GetType(name) ?? assembly.GetType($"Kestrane.Server.{name}")).First(found => found != null)!;

    /// <summary>The server's own classes in a type such as a list.</summary>
    private static IEnumerable<Type> FindOwn(Type type) =>
        assemblies.Contains(type.Assembly) ? [Plain(type)] : type.GetGenericArguments().SelectMany(FindOwn);

    private static Type Plain(Type type) => type.IsGenericType ? type.GetGenericTypeDefinition() : type;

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
