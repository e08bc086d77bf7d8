using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;
using Jorn.Threading;

namespace Jorn.Metronome;

/// <summary>Converts a report into an event's name and fields.</summary>
internal interface IEventParametersProvider
{
    Dictionary<string, object?> GetEventParameters(IMetronomeEvent e);
    string GetEventName(IMetronomeEvent e);
}

/// <summary>
/// Converts reports that have no name of their own. The event is named after the type, and its fields after the members, both in snake case.
/// </summary>
internal class EventParametersProvider(IGameInfoProvider gameInfoProvider, IDeviceInfoProvider deviceInfoProvider)
    : IEventParametersProvider
{
    private readonly ConcurrentDictionary<Type, Member[]> members = [];

    public virtual string GetEventName(IMetronomeEvent e) =>
        e.GetType().GetCustomAttribute<EventNameAttribute>()?.EventName ?? CaseConverter.ToSnakeCase(e.GetType().Name)!;

    public Dictionary<string, object?> GetEventParameters(IMetronomeEvent e)
    {
        Member[] own = members.GetOrAdd(e.GetType(), FindMembers);
        Dictionary<string, object?> fields = new(own.Length + 9)
        {
            [EventParameters.EventId] = Guid.NewGuid().ToString(),
            [EventParameters.TimestampClient] = PlatformTime.Provider.GetUtcNow().ToUnixTimeMilliseconds(),
            [EventParameters.TimestampSync] = gameInfoProvider.GetSynchronizedTime().ToUnixTimeMilliseconds(),
            [EventParameters.DeviceName] = deviceInfoProvider.GetName(),
            [EventParameters.OsName] = deviceInfoProvider.GetOsName(),
            [EventParameters.OsVersion] = deviceInfoProvider.GetOsVersion(),
            [EventParameters.GameClientName] = gameInfoProvider.GetGameClientName(),
            [EventParameters.GameClientVersion] = gameInfoProvider.GetGameClientVersion()
        };
        foreach (Member member in own)
            fields.Add(member.Name, member.Read(e));
        return fields;
    }

    /// <summary>Returns the name of the member's field; null for a member that isn't sent.</summary>
    protected virtual string? GetFieldName(string member) => CaseConverter.ToSnakeCase(member);

    private Member[] FindMembers(Type type)
    {
        const BindingFlags PUBLIC = BindingFlags.Public | BindingFlags.Instance;
        IEnumerable<MemberInfo> all = type.GetFields(PUBLIC).Concat<MemberInfo>(type.GetProperties(PUBLIC));
        return [.. all.Where(member => GetFieldName(member.Name) is not null)
            .Select(member => new Member(GetFieldName(member.Name)!, CreateReader(type, member)))];
    }

    // The reader is compiled, because reports are frequent and reflection is slow.
    private static Func<object, object?> CreateReader(Type type, MemberInfo member)
    {
        ParameterExpression report = Expression.Parameter(typeof(object));
        Expression value = Expression.MakeMemberAccess(Expression.Convert(report, type), member);
        return Expression.Lambda<Func<object, object?>>(Expression.Convert(value, typeof(object)), report).Compile();
    }

    private sealed record Member(string Name, Func<object, object?> Read);
}

/// <summary>Converts reports that contain their event name. The fields have the names of the members.</summary>
internal sealed class EventParametersProviderV2(IGameInfoProvider gameInfoProvider, IDeviceInfoProvider deviceInfoProvider)
    : EventParametersProvider(gameInfoProvider, deviceInfoProvider)
{
    public override string GetEventName(IMetronomeEvent e) => ((IMetronomeEventV2)e).event_type;

    // Both values are also there under the names that are sent.
    protected override string? GetFieldName(string member) =>
        member is nameof(IMetronomeEvent.SdkName) or nameof(IMetronomeEvent.SdkVersion) ? null : member;
}
