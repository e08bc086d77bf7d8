namespace Kestrane.Ombrix;

/// <summary>The whole album is complete, and this is its prize.</summary>
public interface IAlbumCompletePopup
{
    /// <param name="midChaseDynamicImages">Only when the chase was completed too.</param>
    Task Render(
        Dictionary<string, object?> prizes, Picture? sprite, bool activeExtraImage, List<Dictionary<string, object?>>? dynamicImages,
        List<Dictionary<string, object?>>? midChaseDynamicImages, string? headerText, string? bodyText);
}
