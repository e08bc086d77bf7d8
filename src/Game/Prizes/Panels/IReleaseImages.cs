namespace Kestrane.Ombrix;

/// <summary>A view that can release its pictures while it isn't visible.</summary>
public interface IReleaseImages
{
    void ReleaseImages();
}
