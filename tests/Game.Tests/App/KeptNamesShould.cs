using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;
using Kestrane.Ombrix;
using Kestrane.Server;

namespace Kestrane.Tests.App;

/// <summary>Finds members that nothing in the product uses. Those that others call by name are listed in docs/kept-names.md; the rest can go.</summary>
public sealed class KeptNamesShould
{
    private const BindingFlags ALL = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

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
        HashSet<string> listed =
        [
            .. from line in File.ReadLines(file)
               where line.StartsWith("| `", StringComparison.Ordinal)
               let cells = line.Replace("`", "").Split('|', StringSplitOptions.TrimEntries)
               from name in cells[2].Split(", ")
               select $"{cells[1]}.{name}",
        ];
        Assert.True(unused.SetEquals(listed), $"""
            Nothing uses these. Remove them, or list them in {file} if others call them by name:
            {string.Join('\n', unused.Except(listed).Order(StringComparer.Ordinal))}
            These are used now, or gone, and no longer belong there:
            {string.Join('\n', listed.Except(unused).Order(StringComparer.Ordinal))}
            """);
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
            if (property.GetMethod is { } read && IsOwn(read) && !read.IsDefined(typeof(CompilerGeneratedAttribute)) && !property.IsDefined(typeof(JsonPropertyNameAttribute)))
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
        (member.Module, member is MethodInfo { IsGenericMethod: true } generic ? generic.GetGenericMethodDefinition().MetadataToken : member.MetadataToken);
}
