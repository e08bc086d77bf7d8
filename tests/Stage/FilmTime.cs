namespace Kestrane.Stage;

/// <summary>A clock that advances by one frame at a time, however long the machine needs to draw it.</summary>
internal sealed class FilmTime : TimeProvider
{
    private long frames;

    public override long TimestampFrequency => 60;
    public override long GetTimestamp() => Interlocked.Read(ref frames);
    public void NextFrame() => Interlocked.Increment(ref frames);
}
