using System.Collections.Concurrent;

namespace Kestrane.Engine;

/// <summary>Which steps a class of components overrides, found by reflection once for each class.</summary>
internal sealed class ComponentKind
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> kinds = [];

    private ComponentKind(Type type)
    {
        HasUpdate = Overrides(type, nameof(Component.Update), typeof(float));
        HasLateUpdate = Overrides(type, nameof(Component.LateUpdate), typeof(float));
        HasSteps = HasUpdate || HasLateUpdate || Overrides(type, nameof(Component.Started));
        FieldsToFill = FindFieldsToFill(type);
    }

    public bool HasUpdate { get; }
    public bool HasLateUpdate { get; }

    /// <summary>
    /// Whether the class overrides <see cref="Component.Update"/>, <see cref="Component.LateUpdate"/> or <see
    /// cref="Component.Started"/>.
    /// </summary>
    public bool HasSteps { get; }

    /// <summary>The fields that a layout has to fill.</summary>
    public FieldInfo[] FieldsToFill { get; }

    public static ComponentKind Of(Type type) => kinds.GetOrAdd(type, static type => new ComponentKind(type));

    private static bool Overrides(Type type, string step, params Type[] parameters) =>
        type.GetMethod(step, parameters)!.DeclaringType != typeof(Component);

    private static FieldInfo[] FindFieldsToFill(Type type)
    {
        List<FieldInfo> fields = [];
        NullabilityInfoContext nullability = new();
        for (Type? at = type; at != null && at != typeof(Component); at = at.BaseType)
        {
            foreach (FieldInfo field in at.GetFields(
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (field.IsDefined(typeof(SceneDataAttribute)) && !field.FieldType.IsValueType
                    && nullability.Create(field).ReadState != NullabilityState.Nullable)
                    fields.Add(field);
            }
        }

        return [.. fields];
    }
}
