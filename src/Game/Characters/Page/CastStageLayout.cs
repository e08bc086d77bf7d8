namespace Kestrane.Ombrix;

/// <summary>A pillar in the sea, and a camera that shows the animal on it from head to foot. It slides with its page.</summary>
internal sealed class CastStageLayout(Rect page) : WorldLayout<CastStage>
{
    /// <summary>The height of the pedestal.</summary>
    private const float HEIGHT = 1.3f;
    private const float SIDE = 1f, ABOVE = 2.72f, BELOW = 1.8f;

    /// <summary>The question mark on an unknown face, in hundredths of a metre, and its height over the pedestal in metres.</summary>
    private const float FACE_SIZE = 62f, FACE_HEIGHT = 1.18f;
    private static readonly Vector3 body = new(1.1f, 1.8f, 1.1f);

    protected override void Build(Transform root, CastStage stage)
    {
        stage.view = root.Stage(
            Stages.Characters, Skies.Day, pitch: 7f, fieldOfView: 30f, new(-SIDE, HEIGHT, 0f), new(SIDE, HEIGHT, 0f),
            new(0f, HEIGHT + ABOVE, 0f), new(0f, HEIGHT - BELOW, 0f));
        PageCamera window = root.With<PageCamera>();
        (window.page, window.camera) = (page, stage.view.camera);

        root.Mesh(CastForms.FarIsland(hasPalms: true)).Standing(-5.6f, 0f, 27f, yaw: 20f);
        root.Mesh(CastForms.FarIsland(hasPalms: false)).Standing(6.4f, 0f, 34f, yaw: -10f);
        stage.pedestal = root.Mesh(CastForms.Pedestal(Paint.Blue)).Standing(0f, HEIGHT, 0f);

        // A drag turns the animal, and a tap greets it.
        Rotator turntable = root.Add<Rotator>("Place").Standing(0f, HEIGHT, 0f);
        Collider touch = turntable.Add<Collider>("Touch").Standing(0f, body.Y / 2f, 0f);
        touch.Size = body;
        touch.With<Button>().OnClick.Add(stage.Greet);
        stage.place = turntable.With<CharacterUI>();
        stage.place.rotator = turntable;

        stage.silhouette = turntable.With<Silhouette>();
        stage.silhouette.ring = turntable.Mesh(CastForms.LightRing()).Hidden();
        stage.silhouette.ring.Material.SetNumber(Material.GLOW, 1f);
        stage.sunlight = AddSunlight(root);
        Rect face = root.Canvas(FACE_SIZE, FACE_SIZE, facesCamera: true).Standing(0f, HEIGHT + FACE_HEIGHT, -1f);
        Image sign = face.Image("unknown").Fill().Breathes();
        (sign.KeepsAspect, sign.IgnoresPresses) = (true, true);
        stage.question = face.Hidden();

        RandomAnimationIntervals habits = root.With<RandomAnimationIntervals>();
        (habits.minInterval, habits.maxInterval, habits.play) = (5f, 9f, stage.ShowHabit);
    }

    /// <summary>The light behind an animal that isn't won yet.</summary>
    private static Rect AddSunlight(Transform root)
    {
        Rect canvas = root.Canvas(900f, 900f, facesCamera: true).Standing(0f, HEIGHT + 1f, 1.6f);
        Image light = canvas.Image("glow").Sized(620f, 620f).At(Spot.Middle);
        Image rays = canvas.Image("rays").Sized(700f, 700f).At(Spot.Middle).Turns();
        (light.Color, rays.Color) = (new Color(255, 240, 180, 240), new Color(255, 255, 255, 190));
        return canvas.Hidden();
    }
}
