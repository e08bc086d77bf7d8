namespace Kestrane.Ombrix;

/// <summary>Covers the whole window while something behind it changes.</summary>
public sealed class TransitionCanvas : Component, IShowsPictures
{
    /// <summary>Seconds until the canvas covers everything, and until it has disappeared.</summary>
    [SceneData] internal float openTime = 2f, closeFinishTime = 2f;
    [SceneData] internal string sceneId = "";

    public readonly SceneEvent OnClose = new();

    public string SceneId => sceneId;

    public async Task Open()
    {
        this.Show();
        await Clock.Delay(openTime, UntilDestroyed);
    }

    public async Task Close()
    {
        OnClose.Raise();
        await Clock.Delay(closeFinishTime, UntilDestroyed);
        this.Hide();
    }

    public Task SetGraphics(IReadOnlyList<Dictionary<string, object?>>? dynamicImages) => this.ShowPictures(dynamicImages);
}
