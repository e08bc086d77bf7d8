using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;
using Kestrane.Ombrix;
using Kestrane.Server;

namespace Kestrane.Tests.App;

/// <summary>
/// Finds members that nothing in the product uses. Those that others call by name are listed in docs/kept-names.md; the rest can go.
/// </summary>
public sealed class KeptNamesShould
{
    private const BindingFlags ALL =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly string[] calledByTheRuntime = ["Equals", "GetHashCode", "ToString", "Deconstruct", "PrintMembers"];

    [Fact]
    public void ListAllUnusedMembers()
    {
        Type[] types = [.. ((Type[])[typeof(PopUp), typeof(ServerHost), typeof(GameHost)]).SelectMany(type => type.Assembly.GetTypes())];
        HashSet<(Module, int)> used =
        [
            .. from type in types
               from method in Instructions.CodeOf(type)
               from instruction in Instructions.Of(method)
               where instruction.Member is MethodBase called && IdOf(called) != IdOf(method)
               select IdOf(instruction.Member),
        ];

        string file = Path.Combine(DocumentsShould.Root, "docs", "kept-names.md");
        HashSet<string> unused =
        [
            .. from type in types
               where !type.IsDefined(typeof(CompilerGeneratedAttribute)) && !type.Name.Contains('<') && !type.IsAssignableTo(typeof(Delegate))
               from member in FindOwn(type)
               where !used.Contains(IdOf(member.Called))
               select $"{type.Name.Split('`')[0]}.{member.Name}",
        ];
        string[] lines = File.ReadAllLines(file), kept = [.. lines.Select(line => Keep(line, unused)).OfType<string>()];
        if (!kept.SequenceEqual(lines))
            File.WriteAllLines(file, kept);

        string[] unknown = [.. unused.Except(kept.SelectMany(Read)).Order(StringComparer.Ordinal)];
        Assert.True(unknown.Length == 0,
            $"Nothing uses these. Remove them, or list them in {file} if others call them by name:\n{string.Join('\n', unknown)}");
    }

    /// <summary>The names in a line of the list; none in other lines.</summary>
    private static IEnumerable<string> Read(string line)
    {
        string[] cells = line.Replace("`", "", StringComparison.Ordinal).Split('|', StringSplitOptions.TrimEntries);
        return line.StartsWith("| `", StringComparison.Ordinal) ? cells[2].Split(", ").Select(name => $"{cells[1]}.{name}") : [];
    }

    /// <summary>Returns the line without names that are used now, or gone; null if nothing is left.</summary>
    private static string? Keep(string line, HashSet<string> unused)
    {
        string[] names = [.. Read(line)], kept = [.. names.Where(unused.Contains)];
        return kept.Length == names.Length ? line
            : kept.Length == 0 ? null
            : $"| `{kept[0].Split('.')[0]}` | {string.Join(", ", kept.Select(name => $"`{name.Split('.')[1]}`"))} |";
    }

    /// <summary>The type's own members, without those that are found by an attribute, a base class or an interface.</summary>
    private static IEnumerable<(string Name, MethodInfo Called)> FindOwn(Type type)
    {
        HashSet<MethodInfo> asked = type.IsInterface ? [] : [.. type.GetInterfaces().SelectMany(face => type.GetInterfaceMap(face).TargetMethods)];
        bool IsOwn(MethodInfo method) => !asked.Contains(method) && method.GetBaseDefinition() == method && !method.Name.Contains('.');
        foreach (EventInfo told in type.GetEvents(ALL).Where(told => IsOwn(told.AddMethod!)))
            yield return (told.Name, told.AddMethod!);
        foreach (PropertyInfo property in type.GetProperties(ALL))
        {
            // What is read from JSON, or written to it, is set and read by name.
            if (property.GetMethod is { } read && IsOwn(read) && !read.IsDefined(typeof(CompilerGeneratedAttribute))
                && !property.IsDefined(typeof(JsonPropertyNameAttribute)))
                yield return (property.Name, read);
        }
        foreach (MethodInfo method in type.GetMethods(ALL))
        {
            if (!method.IsSpecialName && IsOwn(method) && !method.Name.Contains('<') && !calledByTheRuntime.Contains(method.Name)
                && !method.IsDefined(typeof(ProcedureAttribute)) && !method.IsDefined(typeof(CompilerGeneratedAttribute)))
                yield return (method.Name, method);
        }
    }

    private static (Module, int) IdOf(MemberInfo member) =>
        (member.Module, member is MethodInfo { IsGenericMethod: true } generic
            ? generic.GetGenericMethodDefinition().MetadataToken : member.MetadataToken);
}
