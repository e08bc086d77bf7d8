namespace Kestrane.Engine;

/// <summary>Something that is shown in a rectangle and makes it as large as itself.</summary>
internal interface IContent
{
    /// <summary>The size it wants where there is that much width.</summary>
    Vector2 Measure(float maxWidth);
}
