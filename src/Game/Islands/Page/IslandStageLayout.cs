namespace Kestrane.Ombrix;

/// <summary>The island of the page and its camera. They are so far from the board that its path never gets there.</summary>
internal sealed class IslandStageLayout(Rect page) : WorldLayout<IslandLoader>
{
    private const float PITCH = 47f;

    private static readonly Vector3 place = new(-900f, 0f, -900f);

    /// <summary>The corners that the camera keeps in view: the island, and space behind it for the bar and in front of it for the panel.</summary>
    private static readonly Vector3[] corners =
        [new(-3.1f, 0f, -2.2f), new(3.1f, 0f, -2.2f), new(-2.6f, 4.6f, 5.9f), new(2.6f, 4.6f, 5.9f), new(0f, 0f, -8.7f)];

    protected override void Build(Transform root, IslandLoader loader)
    {
        root.LocalPosition = place;
        Camera camera = root.Add<Camera>("Camera");
        camera.FieldOfView = 40f;
        PageCamera window = root.With<PageCamera>();
        (window.page, window.camera) = (page, camera);

        VirtualCamera view = root.Add<VirtualCamera>("View");
        view.Camera = camera;
        view.Margin = 0.4f;
        view.Transform.LocalAngles = new Vector3(PITCH, 0f, 0f);
        foreach (Vector3 corner in corners)
            view.Targets.Add(root.Add<Transform>("Corner").Standing(corner.X, corner.Y, corner.Z));
    }
}
