namespace Kestrane.Ombrix;

/// <summary>A row in the list of all unlocks.</summary>
public sealed class UnlockScrollItem : Component, IShowsPictures
{
    [SceneData] internal TextHolder islandNumberTextHolder = null!;
    [SceneData] internal Label islandInfoText = null!;

    /// <summary>Visible when the player has reached the level.</summary>
    [SceneData] internal Component tick = null!;

    /// <summary>Raised with whether this level comes next.</summary>
    public readonly SceneEvent<bool> OnNext = new();

    public async Task Render(UnlockItemViewModel unlock, int level)
    {
        await this.ShowPictures(unlock.DynamicImages);
        islandNumberTextHolder.Render(unlock.LevelNumber);
        islandInfoText.Text = unlock.FeatureText;
        tick.SceneObject.SetActive(unlock.LevelNumber <= level);
        OnNext.Raise(unlock.LevelNumber == level + 1);
    }
}
