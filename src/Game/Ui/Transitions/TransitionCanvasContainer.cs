namespace Kestrane.Ombrix;

/// <summary>The canvases that cover a change of scenes.</summary>
public sealed class TransitionCanvasContainer : Component
{
    [SceneData] internal List<TransitionCanvas> transitionCanvasList = [];
    [SceneData] internal TransitionCanvas defaultTransitionCanvas = null!;

    /// <summary>Covers the way to a scene with clouds of its own.</summary>
    /// <param name="picture">Flies along.</param>
    public void AddClouds(string picture, string sceneId) => transitionCanvasList.Add(this.Add(new TransitionCanvasLayout(picture, sceneId)));

    /// <summary>That of the scene, or the one for all that have none.</summary>
    public TransitionCanvas GetTransitionCanvas(string sceneId) =>
        transitionCanvasList.Find(canvas => canvas.SceneId == sceneId) ?? defaultTransitionCanvas;
}
