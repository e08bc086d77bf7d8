namespace Kestrane.Tolvik;

/// <summary>The server's count of the progress in an offer's task.</summary>
public sealed class TaskProgressDto
{
    public long score { get; set; }
}
