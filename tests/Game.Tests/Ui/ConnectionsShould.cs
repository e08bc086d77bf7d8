using System.Reflection;
using System.Reflection.Emit;
using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

/// <summary>
/// Finds unused parts of views: fields that no layout fills or no code reads, and events without a listener. Intended exceptions
/// are listed in unconnected.md with their reasons.
/// </summary>
public sealed class ConnectionsShould
{
    private const BindingFlags ALL =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Assembly game = typeof(PopUp).Assembly;

    /// <summary>Finds parts that are empty in every picture of the gallery that shows their view.</summary>
    [Fact]
    public void FillThePartsOfViews()
    {
        HashSet<string> seen = [], filled = [];
        using HeadlessGame headless = ViewsShould.NewGame();
        string[] popups = [.. headless.Host.Assets.NamesOf<ILayout<PopUp>>()];
        foreach (string name in popups.Concat(headless.Host.Assets.NamesWithLabel("Gallery")))
        {
            Component view = headless.Open<Component>(name);
            Samples.Fill(name, view);
            if (view is ITakesItsTime slow)
                headless.Await(slow.GetReady());
            else
                headless.Run(1f);

            foreach (Component part in headless.Host.Scenes.FindAll<Component>(includeHidden: true))
                Look(part);
            view.SceneObject.Destroy();
            headless.RunFrame();
        }

        Compare("never filled", seen.Except(filled));

        void Look(Component part)
        {
            for (Type? type = part.GetType(); type != null && type.Assembly == game; type = type.BaseType)
            {
                foreach (FieldInfo field in type.GetFields(ALL).Where(IsPart))
                {
                    seen.Add(Name(field));
                    if (field.GetValue(part) is { } value and not System.Collections.ICollection { Count: 0 })
                        filled.Add(Name(field));
                }
            }
        }
    }

    /// <summary>Finds parts that no code reads, and events without a listener.</summary>
    [Fact]
    public void UseThePartsAndSignalsOfViews()
    {
        Type[] views = [.. game.GetTypes().Where(type => type.IsAssignableTo(typeof(Component)))];
        HashSet<string> used = [];
        foreach (Type type in game.GetTypes())
        {
            foreach (MethodBase method in Instructions.CodeOf(type))
                Read(method, used);
        }

        Compare("never used", views.SelectMany(view => view.GetFields(ALL)).Where(field => IsPart(field) || IsSignalOf(field)).Select(Name)
            .Concat(views.SelectMany(view => view.GetEvents(ALL)).Where(told => !IsHeardThroughInterface(told)).Select(Name)).Except(used));

        bool IsHeardThroughInterface(EventInfo told) =>
            told.DeclaringType!.GetInterfaces().Any(face => face.GetEvent(told.Name) is { } general && used.Contains(Name(general)));
    }

    private static bool IsPart(FieldInfo field) =>
        field.IsDefined(typeof(SceneDataAttribute)) && !field.FieldType.IsValueType && field.FieldType != typeof(string)
            && !IsSignal(field.FieldType);

    private static bool IsSignal(Type? type) => type is { Name: "SceneEvent" or "SceneEvent`1" or "SceneEvent`2" };

    /// <summary>Whether the field is an event of the class itself, and not a reference to one of another class.</summary>
    private static bool IsSignalOf(FieldInfo field) => field.IsInitOnly && IsSignal(field.FieldType);

    private static string Name(MemberInfo member) => $"{member.DeclaringType!.Name.Split('`')[0]}.{member.Name}";

    /// <summary>Collects the events that a method uses: those to which it adds a listener, and those that it passes on.</summary>
    private static void Read(MethodBase method, HashSet<string> used)
    {
        Stack<string> signals = [];
        List<string> listed = [];
        foreach ((OpCode operation, MemberInfo? member) in Instructions.Of(method))
        {
            if (member is FieldInfo field && operation.Name!.StartsWith("ldfld", StringComparison.Ordinal))
            {
                if (IsSignal(field.FieldType))
                    signals.Push(Name(field));
                else
                    used.Add(Name(field));
            }
            else if (member is MethodBase called)
                Follow(called, isHandedOn: operation == OpCodes.Ldftn);
            else if (operation == OpCodes.Stelem_Ref && signals.TryPop(out string? element))
                listed.Add(element);
            else if (operation == OpCodes.Ret && signals.TryPop(out string? returned))
                used.Add(returned);
        }

        void Follow(MethodBase called, bool isHandedOn)
        {
            if (called.Name.StartsWith("add_", StringComparison.Ordinal))
                used.Add($"{called.DeclaringType!.Name.Split('`')[0]}.{called.Name[4..]}");
            else if (IsSignal(called.DeclaringType) && called.Name is "Raise" && isHandedOn)
                signals.TryPop(out _);
            else if (IsSignal(called.DeclaringType) && called.Name is "Raise")
                signals.Clear();
            else if (IsSignal(called.DeclaringType) || called.GetParameters().Any(parameter => IsSignal(parameter.ParameterType)))
            {
                // Several events with the same listener are put into a list first.
                string[] heard = signals.TryPop(out string? signal) ? [signal] : [.. listed];
                if (called.Name is not ("Remove" or "Reset"))
                    used.UnionWith(heard);
            }

            if (called is MethodInfo { ReturnType: { } answer } && IsSignal(answer))
                signals.Push(Name(called));
        }
    }

    /// <summary>Fails for findings without a reason in the list, and deletes lines from it that are outdated or only say "open".</summary>
    private static void Compare(string chapter, IEnumerable<string> found)
    {
        string root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "Furrowmint.slnx")))
            root = Path.GetDirectoryName(root)!;

        string list = Path.Combine(root, "tests", "Game.Tests", "Ui", "unconnected.md"), mark = $"| {chapter} | ";
        HashSet<string> open = [.. found];
        string[] lines = File.ReadAllLines(list),
            kept = [.. lines.Where(line => !line.StartsWith(mark, StringComparison.Ordinal) || IsReason(Read(line)))];
        if (kept.Length < lines.Length)
            File.WriteAllLines(list, kept);

        string[] unexplained = [.. open.Except(kept.Where(line => line.StartsWith(mark, StringComparison.Ordinal)).Select(line => Read(line).Name))
            .Order(StringComparer.Ordinal)];
        Assert.True(unexplained.Length == 0, $"Built, but {chapter}, and without a reason in {list}:\n{string.Join('\n', unexplained)}");

        bool IsReason((string Name, string Reason) row) =>
            open.Contains(row.Name) && row.Reason.Length > 0 && !row.Reason.StartsWith("open", StringComparison.Ordinal);
    }

    private static (string Name, string Reason) Read(string row)
    {
        string[] cells = row.Split('|', StringSplitOptions.TrimEntries);
        return (cells[2], cells[3]);
    }
}
