namespace Kestrane.Engine;

/// <summary>Moves each camera to where its virtual cameras want it.</summary>
internal sealed class CameraDirector(GameHost host)
{
    private readonly List<CameraMan> men = [];

    public void Step(float seconds)
    {
        List<Camera> cameras = host.ActiveComponents<Camera>();
        for (int i = 0; i < cameras.Count; i++)
            if ((FindBest(cameras[i], cameras[i]) ?? FindBestForFirst(cameras, i)) is { } best)
                ManOf(cameras[i]).Follow(best, host.App.WindowSize, seconds);
    }

    /// <summary>Whether this is the scene's first camera that no virtual camera names.</summary>
    private bool IsFirstOfItsScene(List<Camera> cameras, int index)
    {
        for (int i = 0; i < index; i++)
            if (cameras[i].SceneObject.Scene == cameras[index].SceneObject.Scene && FindBest(cameras[i], cameras[i]) == null)
                return false;

        return true;
    }

    private VirtualCamera? FindBestForFirst(List<Camera> cameras, int index) =>
        IsFirstOfItsScene(cameras, index) ? FindBest(cameras[index], null) : null;

    /// <summary>The virtual camera with the highest priority that names the camera <paramref name="led"/> or, if that is null, names none.</summary>
    private VirtualCamera? FindBest(Camera camera, Camera? led)
    {
        VirtualCamera? best = null;
        List<VirtualCamera> wishes = host.ActiveComponents<VirtualCamera>();
        for (int i = 0; i < wishes.Count; i++)
            if (wishes[i].Camera == led && wishes[i].SceneObject.Scene == camera.SceneObject.Scene
                && wishes[i].Priority > (best?.Priority ?? int.MinValue))
                best = wishes[i];

        return best;
    }

    private CameraMan ManOf(Camera camera)
    {
        foreach (CameraMan man in men)
            if (man.Camera == camera)
                return man;

        men.RemoveAll(static man => !man.Camera.Exists());
        men.Add(new CameraMan(camera));
        return men[^1];
    }
}
