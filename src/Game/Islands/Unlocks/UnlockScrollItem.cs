namespace Kestrane.Ombrix;

/// <summary>A row in the list of what the levels bring.</summary>
public sealed class UnlockScrollItem : Component
{
    [SceneData] internal TextHolder islandNumberTextHolder = null!;
    [SceneData] internal Label islandInfoText = null!;
    [SceneData] internal DynamicImageHolder dynamicImageHolder = null!;

    public async Task Render(IReadOnlyList<Dictionary<string, object?>> dynamicImages, int levelNumber, string levelInfo)
    {
        await dynamicImageHolder.CreateAssets(dynamicImages);
        islandNumberTextHolder.Render(levelNumber);
        islandInfoText.Text = levelInfo;
    }
}
