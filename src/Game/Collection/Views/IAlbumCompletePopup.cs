namespace Kestrane.Ombrix;

/// <summary>The whole album is complete, and this is its prize.</summary>
public interface IAlbumCompletePopup
{
    /// <param name="midChaseDynamicImages">Only when the chase was completed too.</param>
    Task Render(
        IReadOnlyDictionary<string, object?> prizes, Picture? sprite, bool activeExtraImage, IReadOnlyList<Dictionary<string, object?>>? dynamicImages,
        IReadOnlyList<Dictionary<string, object?>>? midChaseDynamicImages, string? headerText, string? bodyText);
}
