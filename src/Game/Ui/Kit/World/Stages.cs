namespace Kestrane.Ombrix;

/// <summary>Worlds beside the main board, far enough from it and from each other. One at a time stands in each place.</summary>
internal static class Stages
{
    public static readonly Vector3 Raids = new(-1800f, 0f, 900f), Events = new(1800f, 0f, -900f), Characters = new(-1800f, 0f, -900f);

    /// <summary>They all lie askew, like the main board: figures know where to look for the player.</summary>
    private const float YAW = -45f;

    /// <summary>Degrees of shaking.</summary>
    private const float MEDIUM = 0.2f, HEAVY = 0.45f;

    private static readonly Vector3 sunAngles = new(52f, 32f, 0f);

    /// <summary>Sea, sky and light around a world, and a camera that always has the corners in the picture. x leads right there, z away.</summary>
    public static StageView Stage(
        this Transform root, Vector3 place, SkyLook look, float pitch, float fieldOfView, params ReadOnlySpan<Vector3> corners)
    {
        root.LocalPosition = place;
        root.LocalAngles = new Vector3(0f, YAW, 0f);

        StageView stage = root.With<StageView>();
        stage.sky = root.Sky();
        stage.sea = root.Sea().Standing(0f, Land.SEA_LEVEL, 0f);
        stage.sun = root.Add<Light>("Sun");
        stage.sun.Transform.LocalAngles = sunAngles;
        stage.camera = root.Add<Camera>("Camera");
        stage.camera.FieldOfView = fieldOfView;

        stage.view = root.Add<VirtualCamera>("View");
        (stage.view.Camera, stage.view.Margin) = (stage.camera, 0f);
        stage.view.Transform.LocalAngles = stage.camera.Transform.LocalAngles = new Vector3(pitch, 0f, 0f);
        foreach (Vector3 corner in corners)
            stage.view.Targets.Add(root.Add<Transform>("Corner").Standing(corner.X, corner.Y, corner.Z));

        stage.Paint(look);
        ShakeHands(stage.camera);
        return stage;
    }

    /// <summary>What shakes the picture is felt on the gamepad too.</summary>
    private static void ShakeHands(Camera camera)
    {
        Vibrations hand = camera.With<Vibrations>();
        camera.Feel().OnShake.Add(strength =>
        {
            if (strength >= HEAVY)
                hand.HapticVibrationHeavyImpact();
            else if (strength >= MEDIUM)
                hand.HapticVibrationMediumImpact();
            else
                hand.HapticVibrationLightImpact();
        });
    }

    /// <summary>Shown, hidden and gone together with a screen.</summary>
    public static T Behind<T>(this T stage, Component screen) where T : Component
    {
        screen.With<Backdrop>().stage = stage.SceneObject;
        if (stage.SceneObject.Get<StageView>() is { } view)
            view.screen = screen;
        stage.SceneObject.SetActive(screen.SceneObject.IsActiveInScene);

        // Also when the screen was never shown.
        screen.UntilDestroyed.Register(stage.SceneObject.Destroy);
        return stage;
    }
}
