namespace Kestrane.Engine;

/// <summary>What is seen on one canvas in this frame, in the order in which it is drawn.</summary>
internal sealed class VisibleCanvas
{
    public Rect Root { get; }

    /// <summary>
    /// It stands in the world and is drawn by the cameras: <see cref="VisibleElement.ToWorld"/> leads into their world.
    /// Otherwise it lies over the window, and <see cref="ToWindow"/> leads on from there.
    /// </summary>
    public bool IsInWorld { get; }

    /// <summary>Into pixels from the upper left of the window, y down.</summary>
    public Matrix4x4 ToWindow { get; }

    /// <summary>Pixels of the window for a unit of the canvas, to choose the size of fonts and pictures.</summary>
    public float PixelsPerUnit { get; }
    public ReadOnlySpan<VisibleElement> Elements => throw null!;

    /// <summary>Those that <see cref="VisibleElement.Mask"/> and <see cref="VisibleMask.Outer"/> count from 0.</summary>
    public ReadOnlySpan<VisibleMask> Masks => throw null!;
}
