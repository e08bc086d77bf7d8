namespace Kestrane.Engine;

/// <summary>Answers to a press that is released where it began, and was no scrolling.</summary>
internal interface IClickTarget
{
    void Click(Vector2 windowPoint);
}
