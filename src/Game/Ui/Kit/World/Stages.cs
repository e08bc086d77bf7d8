namespace Kestrane.Ombrix;

/// <summary>Worlds beside the main board, far enough from it and from each other. Each place holds one stage at a time.</summary>
internal static class Stages
{
    public static readonly Vector3 Raids = new(-1800f, 0f, 900f), Events = new(1800f, 0f, -900f), Characters = new(-1800f, 0f, -900f);

    /// <summary>All stages are turned like the main board, so that figures face the player in the same way.</summary>
    private const float YAW = -45f;

    /// <summary>The strengths from which a shake counts as medium or heavy, in degrees.</summary>
    private const float MEDIUM = 0.2f, HEAVY = 0.45f;

    private static readonly Vector3 sunAngles = new(52f, 32f, 0f);

    /// <summary>
    /// Adds sea, sky and light around a world, and a camera that always shows the given corners. In its picture, x points right and z away.
    /// </summary>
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

    /// <summary>Camera shakes also vibrate the gamepad.</summary>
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

    /// <summary>Shows, hides and destroys the stage together with a screen.</summary>
    public static T Behind<T>(this T stage, Component screen) where T : Component
    {
        screen.With<Backdrop>().stage = stage.SceneObject;
        if (stage.SceneObject.Get<StageView>() is { } view)
            view.screen = screen;
        stage.SceneObject.SetActive(screen.SceneObject.IsActiveInScene);

        // The stage is also destroyed when the screen was never shown.
        screen.UntilDestroyed.Register(stage.SceneObject.Destroy);
        return stage;
    }
}
