namespace Kestrane.Stage;

/// <summary>Marks a static method that fills views with data, so that they look as they do in the game.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class SampleAttribute : Attribute
{
    /// <summary>For the view of that name.</summary>
    public SampleAttribute(string view) => Views = [view];

    /// <summary>For all views whose layouts derive from that one.</summary>
    public SampleAttribute(Type layout) => Views =
    [
        .. from type in layout.Assembly.GetTypes()
           where type.IsSubclassOf(layout)
           select type.GetCustomAttribute<AssetAttribute>()?.Name,
    ];

    public IReadOnlyList<string> Views { get; }
}
