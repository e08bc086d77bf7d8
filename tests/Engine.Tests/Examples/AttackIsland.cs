namespace Kestrane.Engine.Tests.Examples;

/// <summary>The island of the player who is raided.</summary>
public sealed class IslandAttack : Component
{
    [SceneData] internal List<IslandItemAttack> items = [];
}

public sealed class IslandItemAttack : Component
{
    [SceneData] internal string id = null!;
    [SceneData] internal Button button = null!;

    public readonly SceneEvent OnTarget = new(), OnHit = new(), OnAfterShot = new();
}

[Asset("Islands/meadow")]
internal sealed class MeadowLayout : WorldLayout<IslandAttack>
{
    private static readonly Mesh ground = new Mesh()
        .Lathe(40, (3f, -0.5f, Color.Wheat), (3f, 0f, Color.LawnGreen), (0f, 0.1f, Color.LawnGreen));

    private static readonly Mesh barn = new Mesh()
        .Box(new Vector3(1f, 0.8f, 1f), bevel: 0.1f, Color.Tomato);

    private static readonly Mesh mill = new Mesh()
        .Lathe(24, (0.5f, 0f, Color.White), (0.3f, 1.4f, Color.White), (0f, 1.8f, Color.Tomato));

    protected override void Build(Transform island, IslandAttack view)
    {
        island.Mesh(ground);
        view.items.Add(island.Add(new IslandItemLayout("island_1_item_1", barn)).Standing(-1.2f, 0f, 0.4f, yaw: 30f));
        view.items.Add(island.Add(new IslandItemLayout("island_1_item_2", mill)).Standing(1f, 0f, 0.9f));
    }
}

internal sealed class IslandItemLayout(string id, Mesh building) : WorldLayout<IslandItemAttack>
{
    protected override void Build(Transform root, IslandItemAttack item)
    {
        item.id = id;
        MeshView house = root.Mesh(building);
        house.With<Collider>().Size = new Vector3(1f, 1.6f, 1f);
        item.button = house.With<Button>();
        Image target = root.Canvas(100f, 100f, facesCamera: true).Standing(0f, 2f, 0f).Image("target").Hidden();

        item.OnTarget.Add(target.Show);
        item.OnAfterShot.Add(target.Hide);
        item.OnHit.Add(() => house.Transform.TurnTo(new Vector3(0f, 0f, 25f), 0.4f, Curve.OutBounce));
    }
}
