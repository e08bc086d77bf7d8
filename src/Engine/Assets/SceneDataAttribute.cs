namespace Kestrane.Engine;

/// <summary>
/// A field that a layout fills. One that is still null when the outermost layout is done is logged as an error,
/// unless its type allows null.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SceneDataAttribute : Attribute;
