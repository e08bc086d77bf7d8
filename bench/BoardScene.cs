namespace Kestrane.Bench;

/// <summary>A board as it is in the middle of a turn, with everything over it that a busy moment has.</summary>
[Asset("Board")]
internal sealed class BoardScene : SceneLayout
{
    private static readonly Vector3[] path =
    [
        new(-7.8f, 0f, 0f), new(-5.2f, 0f, 0f), new(-2.6f, 0f, 0f), new(0f, 0f, 0f), new(0f, 0f, 2.6f), new(0f, 0f, 5.2f), new(2.6f, 0f, 5.2f), new(5.2f, 0f, 5.2f),
    ];

    protected override void Build(Scene scene)
    {
        scene.Add<Meter>();
        scene.Add<Light>("Sun").Transform.Angles = new Vector3(50f, -8f, 0f);
        Camera camera = scene.Add<Camera>("Camera");
        camera.Transform.Angles = new Vector3(Meter.Options.GetNumber("pitch", 35f), -45f, 0f);
        camera.Transform.Position = new Vector3(0.4f, 1f, 2.2f) - Vector3.Transform(Vector3.UnitZ, camera.Transform.Rotation) * 15.5f;

        Transform world = scene.Add<Transform>("World");
        world.Sky();
        world.Sea();
        for (int i = 0; i < path.Length; i++)
            world.Mesh(BoardMeshes.Pillar).Standing(path[i].X, path[i].Y, path[i].Z).AddScore($"{38 + i}");
        for (int i = 0; i < 7; i++)
            world.Mesh(i % 2 == 0 ? BoardMeshes.Plank : BoardMeshes.DarkPlank).Standing(0f, 1.46f + 0.06f * MathF.Sin(i / 6f * MathF.PI), 0.78f + i * 0.18f);

        MeshView builder = world.Mesh(BoardMeshes.Builder).Standing(0f, 1.5f, 0.1f, yaw: 155f);
        builder.Transform.LocalScale = new Vector3(1.35f);
        builder.With<Breath>();

        Particles glints = world.Particles("spark", burst: 300).Standing(0f, 2.4f, 2.6f);
        (glints.Rate, glints.MaxCount, glints.Speed, glints.Spread, glints.Gravity) = (300f, 300, 1.6f, 180f, -0.4f);
        (glints.Size, glints.Color, glints.IsGlowing) = (0.16f, new Color(255, 226, 130), true);
        glints.Play();

        AddIsland(world, new(-5.5f, 0f, 7.5f), 2.9f, trees: 5);
        AddIsland(world, new(7.5f, 0f, 0.2f), 2.2f, trees: 3);
        AddIsland(world, new(-1.5f, 0f, 13.5f), 3.6f, trees: 6);
        AddIsland(world, new(-12f, 0f, 8.5f), 3.2f, trees: 4);
        world.Mesh(BoardMeshes.Boat).Standing(3.4f, 0.05f, 2.0f, yaw: 60f).With<Breath>();
        for (int i = 0; i < 6; i++)
            world.Mesh(BoardMeshes.Rock).Standing(2.2f + i * 0.9f % 2.1f, 0f, -3.2f + i * 0.37f, yaw: i * 50f);

        scene.AddCanvas("Hud").Add(new HudLayout());
    }

    private static void AddIsland(Transform world, Vector3 place, float radius, int trees)
    {
        Transform island = world.Add<Transform>("Island").Standing(place.X, place.Y, place.Z);
        island.Mesh(BoardMeshes.Island(radius));
        for (int i = 0; i < trees; i++)
        {
            (float x, float z) = MathF.SinCos(i * 2.4f + radius);
            float distance = radius * (0.25f + 0.12f * (i % 4));
            MeshView tree = island.Mesh(BoardMeshes.Tree).Standing(x * distance, 0.5f, z * distance);
            tree.Transform.LocalScale = new Vector3(0.85f + 0.3f * (i % 3));
        }
    }
}
