namespace Kestrane.Tolvik;

/// <summary>Has pictures of its own: maps with "id" and "image_address".</summary>
public interface IImagesHolder
{
    List<Dictionary<string, object?>>? Images { get; }
}
