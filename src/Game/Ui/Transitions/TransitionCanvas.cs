namespace Kestrane.Ombrix;

/// <summary>Covers the whole window while something behind it changes.</summary>
public sealed class TransitionCanvas : Component, IShowsPictures
{
    /// <summary>Seconds until the canvas covers everything, and until it has disappeared.</summary>
    [SceneData] internal float openTime = 2f, closeFinishTime = 2f;
    [SceneData] internal string sceneId = "";

    /// <summary>Takes all presses from the first moment on, as what is being left can still be seen for a while.</summary>
    [SceneData] internal Component? cover;

    public readonly SceneEvent OnClose = new();

    public string SceneId => sceneId;

    public async Task Open()
    {
        this.Show();
        cover?.Show();
        await Clock.Delay(openTime, UntilDestroyed);
    }

    public async Task Close()
    {
        OnClose.Raise();
        cover?.Hide();
        await Clock.Delay(closeFinishTime, UntilDestroyed);
        this.Hide();
    }

    /// <summary>The title comes last, because its id fits the destination's place, too.</summary>
    public Task SetGraphics(IReadOnlyList<Dictionary<string, object?>>? dynamicImages) => this.ShowPictures(
        dynamicImages?.OrderBy(image => image.GetValueOrDefault("id") is "transition_title").ToList());
}
