namespace Kestrane.Engine;

/// <summary>Leads each scene's first camera to where its virtual cameras want it.</summary>
internal sealed class CameraDirector(GameHost host)
{
    private readonly List<CameraMan> men = [];

    public void Step(float seconds)
    {
        List<Camera> cameras = host.ActiveComponents<Camera>();
        for (int i = 0; i < cameras.Count; i++)
            if (IsFirstOfItsScene(cameras, i) && FindBest(cameras[i].SceneObject.Scene) is { } best)
                ManOf(cameras[i]).Follow(best, host.App.WindowSize, seconds);
    }

    private static bool IsFirstOfItsScene(List<Camera> cameras, int index)
    {
        for (int i = 0; i < index; i++)
            if (cameras[i].SceneObject.Scene == cameras[index].SceneObject.Scene)
                return false;

        return true;
    }

    private VirtualCamera? FindBest(Scene scene)
    {
        VirtualCamera? best = null;
        List<VirtualCamera> wishes = host.ActiveComponents<VirtualCamera>();
        for (int i = 0; i < wishes.Count; i++)
            if (wishes[i].SceneObject.Scene == scene && wishes[i].Priority > (best?.Priority ?? int.MinValue))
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
