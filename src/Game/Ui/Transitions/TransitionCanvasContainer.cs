namespace Kestrane.Ombrix;

/// <summary>The canvases that cover a change of scenes.</summary>
public sealed class TransitionCanvasContainer : Component
{
    [SceneData] internal List<TransitionCanvas> transitionCanvasList = [];
    [SceneData] internal TransitionCanvas defaultTransitionCanvas = null!;

    /// <summary>Adds a canvas with clouds for the way to a scene.</summary>
    /// <param name="picture">The picture between the clouds.</param>
    public void AddClouds(string picture, string sceneId) => transitionCanvasList.Add(this.Add(new TransitionCanvasLayout(picture, sceneId)));

    /// <summary>Returns the scene's own canvas, or the common one.</summary>
    public TransitionCanvas GetTransitionCanvas(string sceneId) =>
        transitionCanvasList.Find(canvas => canvas.SceneId == sceneId) ?? defaultTransitionCanvas;
}
