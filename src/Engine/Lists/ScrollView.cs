namespace Kestrane.Engine;

/// <summary>A window onto a larger content, moved by dragging and by the wheel. Switched off, it stands still.</summary>
public sealed class ScrollView : Component
{
    /// <summary>What is scrolled. Put a row or a column into it. Setting its position ends a swipe that still glides.</summary>
    public Rect Content { get; }
    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; }

    /// <summary>Springs back at the ends of the content. Off: it can be moved without limit.</summary>
    public bool IsBounded { get; set; }

    /// <summary>From (0, 0), the left and lower end of the content, to (1, 1).</summary>
    public Vector2 Position { get; set; }

    /// <summary>
    /// Raised with <see cref="Position"/> once in every frame in which the content has moved, by whomever. A listener may
    /// move it again.
    /// </summary>
    public SceneEvent<Vector2> OnScroll { get; }
}
