namespace Kestrane.Tolvik;

/// <summary>What the server has counted of an offer's task.</summary>
public sealed class TaskProgressDto
{
    public long score { get; set; }
}
