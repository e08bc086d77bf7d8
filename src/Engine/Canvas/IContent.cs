namespace Kestrane.Engine;

/// <summary>Something that is shown in a rectangle and makes it as large as itself.</summary>
internal interface IContent
{
    /// <summary>The size that the content wants when that much width is available.</summary>
    Vector2 Measure(float maxWidth);
}
