namespace Kestrane.Ombrix;

/// <summary>A pooled thing that can show another picture.</summary>
public interface IPoolableImageChanger
{
    Task ChangeImage(IReadOnlyList<Dictionary<string, object?>> images);
}
