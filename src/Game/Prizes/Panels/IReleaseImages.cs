namespace Kestrane.Ombrix;

/// <summary>Shows pictures that are only needed while it is seen.</summary>
public interface IReleaseImages
{
    void ReleaseImages();
}
