namespace Kestrane.Engine;

/// <summary>
/// A graphics driver that draws with the processor. Until it paints, at the end of a picture, it keeps all that is to be seen: up to
/// 40 MB. Asked to paint in between, it needs a fraction of that.
/// </summary>
internal sealed unsafe class SoftwareDriver
{
    /// <summary>In bytes. For each form, the driver also keeps a copy of its whole state.</summary>
    private const int FORM = 64 * 1024, TRIANGLE = 450, MOST = 8_000_000;

    private readonly delegate* unmanaged<void> finish = (delegate* unmanaged<void>)SdlEvents.FindGraphicsFunction("glFinish");
    private int kept;

    /// <summary>Call it after each form that was drawn, or all that was drawn at once.</summary>
    public void Count(int triangles)
    {
        kept += FORM + triangles * TRIANGLE;
        if (kept >= MOST)
            Paint();
    }

    /// <summary>
    /// Returns when everything is painted. Call it also between two large pictures: while one isn't painted yet, the next takes memory of
    /// its own, which stays taken.
    /// </summary>
    public void Paint()
    {
        kept = 0;
        if (finish is not null)
            finish();
    }
}
