namespace Jorn.FileSystem;

public sealed class NetFrameworkFileSystemConfig
{
    /// <summary>The buffer size of all streams that are opened from now on, in bytes.</summary>
    public int BufferSize { get; set; } = 4096;
}
