namespace Kestrane.Ombrix;

internal static class Feelings
{
    public static CameraFeel Feel(this Camera camera)
    {
        if (camera.SceneObject.Get<CameraFeel>() is { } known)
            return known;

        CameraFeel feel = camera.With<CameraFeel>();
        feel.camera = camera;
        return feel;
    }
}
