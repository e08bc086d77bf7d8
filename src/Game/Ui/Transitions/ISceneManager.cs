namespace Kestrane.Ombrix;

public interface ISceneManager
{
    string SceneId { get; }

    /// <summary>Called when the scene is active, but still covered by the transition.</summary>
    Task OnSceneEnter();
}
