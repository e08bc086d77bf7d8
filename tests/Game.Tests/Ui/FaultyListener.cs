using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

/// <summary>Listens to one event on all objects that have it, if possible before all other listeners, and runs an action that may fail.</summary>
internal sealed class FaultyListener(string name, IReadOnlyList<(object Owner, MemberInfo Event)> places, Action onHeard)
{
    private const BindingFlags OWN = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public string Name => name;

    /// <summary>Creates a listener for each event of the game's managers and views.</summary>
    public static List<FaultyListener> ForAll(PlayedBoard game, Action<string> onHeard)
    {
        IEnumerable<object> owners = game.Host.Scenes.FindAll<Component>(includeHidden: true);
        owners = owners.Concat(typeof(Tarnhold.Managers).GetProperties().Where(property => property.GetMethod!.IsPublic)
            .Select(property => property.GetValue(game.Managers)!));
        return
        [
            .. from owner in owners.Distinct()
               where owner.GetType().Assembly == typeof(PopUp).Assembly
               from happening in EventsOf(owner.GetType())
               where happening is not FieldInfo field || field.GetValue(owner) != null
               group (owner, happening) by $"{happening.DeclaringType!.Name}.{happening.Name}" into places
               orderby places.Key
               select new FaultyListener(places.Key, [.. places], () => onHeard(places.Key))
        ];
    }

    public void Add() => Change(isThere: true);
    public void Remove() => Change(isThere: false);

    private static IEnumerable<MemberInfo> EventsOf(Type? type)
    {
        for (; type != null && type.Assembly == typeof(PopUp).Assembly; type = type.BaseType)
        {
            foreach (EventInfo happening in type.GetEvents(OWN).Where(happening => FieldOf(happening) != null))
                yield return happening;
            foreach (FieldInfo field in type.GetFields(OWN).Where(field => field.FieldType.Name.StartsWith("SceneEvent", StringComparison.Ordinal)))
                yield return field;
        }
    }

    /// <summary>Returns null for an event with accessors of its own, which has no field.</summary>
    private static FieldInfo? FieldOf(EventInfo happening) => happening.DeclaringType!.GetField(happening.Name, OWN);

    private void Change(bool isThere)
    {
        foreach ((object owner, MemberInfo happening) in places)
        {
            if (happening is FieldInfo field)
                field.FieldType.GetMethod(isThere ? "Add" : "Remove", [typeof(Action)])!.Invoke(field.GetValue(owner), [onHeard]);
            else
                ChangeCodeEvent(owner, (EventInfo)happening, isThere);
        }
    }

    private void ChangeCodeEvent(object owner, EventInfo happening, bool isThere)
    {
        FieldInfo listeners = FieldOf(happening)!;
        Type[] arguments = happening.EventHandlerType!.GetGenericArguments();
        MethodInfo hear = GetType().GetMethods(OWN).Single(
            method => method.Name == nameof(Hear) && method.GetGenericArguments().Length == arguments.Length);
        var own = Delegate.CreateDelegate(happening.EventHandlerType, this, arguments.Length == 0 ? hear : hear.MakeGenericMethod(arguments));
        var known = (Delegate?)listeners.GetValue(owner);
        listeners.SetValue(owner, isThere ? Delegate.Combine(own, known) : Delegate.Remove(known, own));
    }

    private void Hear() => onHeard();
    private void Hear<T>(T _) => onHeard();
    private void Hear<T1, T2>(T1 _, T2 __) => onHeard();
    private void Hear<T1, T2, T3>(T1 _, T2 __, T3 ___) => onHeard();
}
