namespace Kestrane.Ombrix;

/// <summary>Whoever runs a scene.</summary>
public interface ISceneManager
{
    /// <summary>The name of the scene.</summary>
    string SceneId { get; }

    /// <summary>Once it is the active scene, and still covered.</summary>
    Task OnSceneEnter();
}
