using System.Collections.Concurrent;
using System.Reflection;

namespace Brumedo.Http;

public static class ReflectionUtil
{
    private const BindingFlags ALL = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Cache = [];

    /// <summary>Returns all fields, public or not.</summary>
    public static FieldInfo[] GetFields(Type type) => Cache.GetOrAdd(type, type => type.GetFields(ALL));
    public static FieldInfo[] GetFields(object obj) => GetFields(obj.GetType());
    public static FieldInfo[] GetFields<T>() => GetFields(typeof(T));
}
