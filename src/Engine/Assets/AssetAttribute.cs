namespace Kestrane.Engine;

/// <summary>
/// The name under which the store finds a class: a layout, or a record of settings, which is made once and shared.
/// A label gathers several.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AssetAttribute(string name) : Attribute
{
    public string Name { get; } = name;
    public string? Label { get; init; }
}
