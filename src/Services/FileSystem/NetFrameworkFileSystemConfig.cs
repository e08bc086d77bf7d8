namespace Jorn.FileSystem;

public sealed class NetFrameworkFileSystemConfig
{
    /// <summary>Of every stream that is opened from now on, in bytes.</summary>
    public int BufferSize { get; set; } = 4096;
}
