namespace Kestrane.Ombrix;

/// <summary>The world of the map. It lies far from the board, and on the other side than the player's island.</summary>
internal sealed class MapStageLayout : WorldLayout<MapStage>
{
    public const float PITCH = 50f;
    private const float TRAVELLER_SIZE = 0.62f;

    /// <summary>The width in metres that the camera shows at least.</summary>
    private const float WIDTH = 6.9f;

    private static readonly Vector3 place = new(900f, 0f, -900f);

    /// <summary>The distance between two islands in the middle of the picture, in units of the canvas.</summary>
    public static float Row { get; } = MapPath.STEP * MathF.Sin(float.DegreesToRadians(PITCH)) * 1080f / WIDTH;

    protected override void Build(Transform root, MapStage stage)
    {
        root.LocalPosition = place;
        stage.sun = root.Add<Light>("Sun");
        stage.sun.Transform.LocalAngles = new Vector3(48f, 32f, 0f);
        stage.sea = root.Sea().Standing(0f, Land.SEA_LEVEL * MapPath.SCALE, 0f);
        stage.view = root.Add<Camera>("Camera");
        stage.view.FieldOfView = 34f;
        stage.traveller = root.Add<CharacterManager>("Traveller");
        stage.traveller.SetScale(TRAVELLER_SIZE);

        stage.focus = root.Add<Transform>("Focus");
        VirtualCamera view = stage.focus.Add<VirtualCamera>("View");
        (view.Camera, view.Margin) = (stage.view, 0f);
        view.Transform.LocalAngles = new Vector3(PITCH, 0f, 0f);
        foreach ((int x, int y) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            view.Targets.Add(view.Add<Transform>("Corner").Standing(x * WIDTH / 2f, y * WIDTH / 2f * 1920f / 1080f, 0f));
    }
}
