namespace Kestrane.Ombrix;

/// <summary>An island with its sea and sky. All its views are disabled at first, and the loader enables the one that it needs.</summary>
internal abstract class IslandLayout(Func<IslandPlan> makePlan) : WorldLayout<IslandItemsHolder>
{
    private const float HOP_SECONDS = 0.45f, HOP_DELAY = 0.12f, HOP_HEIGHT = 0.5f;

    /// <summary>The seconds in which flags and decorations rise along the shore.</summary>
    private const float RISE_SECONDS = 0.7f;

    private static readonly Mesh plot = Sites.Plot(1f);

    private static readonly Lazy<Mesh> rushFlags = new(() =>
        new Mesh().Fringe(Houses.Flag(0.75f, Paint.Orange, size: 1.6f), 9, 0.5f).Fringe(Houses.Flag(0.75f, Paint.White, size: 1.6f), 9));

    /// <summary>The places of the buildings, by the number of buildings: small ones are in front, large ones at the back.</summary>
    private static readonly Dictionary<int, Vector2[]> places = new()
    {
        [0] = [],
        [5] = [new(-1.4f, -2.1f), new(1.4f, -2.1f), new(-1.65f, 0.1f), new(1.65f, 0.1f), new(0f, 2.4f)],
        [6] = [new(-1.35f, -2.3f), new(1.35f, -2.3f), new(-1.65f, -0.2f), new(1.65f, -0.2f), new(-1.35f, 2.1f),
            new(1.35f, 2.1f)],
        [7] = [new(-1.35f, -2.4f), new(1.35f, -2.4f), new(-2f, -0.4f), new(0f, -0.6f), new(2f, -0.4f), new(-1.35f, 2f),
            new(1.35f, 2f)]
    };

    private Lazy<IslandPlan> plan => RecentPlans.Get(GetType(), makePlan);

    public SkyLook Light => plan.Value;

    /// <summary>The buildings in the order of their numbers, each with its place (x and z).</summary>
    internal IEnumerable<(PlannedBuilding Plan, Vector2 Place)> Buildings =>
        plan.Value.Buildings.Zip(places[plan.Value.Buildings.Count]);

    /// <summary>Makes the island's meshes on a worker thread. Without this call, the first use makes them on the game's thread.</summary>
    public Task Prepare(GameHost host)
    {
        Lazy<IslandPlan> plan = this.plan;
        if (plan.IsValueCreated)
            return Task.CompletedTask;

        Task<IslandPlan> forming = Task.Run(() => plan.Value);
        host.HoldClockFor(forming);
        return forming;
    }

    /// <summary>Adds the island as it is visible from afar, without its sea, and without buttons.</summary>
    /// <param name="stands">Returns whether a building stands, by its number.</param>
    public void AddModel(Transform root, Func<int, bool> stands)
    {
        root.Mesh(plan.Value.Ground);
        int number = 0;
        foreach ((PlannedBuilding building, Vector2 place) in Buildings)
        {
            bool isThere = stands(++number);
            root.Mesh(isThere ? building.Mesh : plot).Standing(place.X, 0f, place.Y, isThere ? building.Yaw : 0f);
        }

        if (Enumerable.Range(1, plan.Value.Buildings.Count).All(stands))
            root.Mesh(plan.Value.Feast);
    }

    /// <summary>Adds the ground, sea, sky and animals, which are the same for the owner and for visitors.</summary>
    internal void AddLand(Transform root)
    {
        IslandPlan plan = this.plan.Value;
        AddWorld(root, plan);
        root.Mesh(plan.Ground);
        for (int i = 0; i < plan.Life.Count; i++)
            root.Add(new RoamerLayout(plan.Life[i], i));
    }

    protected override void Build(Transform root, IslandItemsHolder holder)
    {
        AddLand(root);
        foreach ((PlannedBuilding building, Vector2 place) in Buildings)
            holder.islandItems.Add(
                root.Add(new IslandItemLayout($"island_1_item_{holder.islandItems.Count + 1}", building)).Standing(place.X, 0f, place.Y));

        Island island = root.With<Island>();
        island.IsEnabled = false;
        island.islandItemsHolder = holder;
        AddFeast(root, island, plan.Value.Feast);
        AddRush(root, island);
    }

    private static void AddWorld(Transform root, IslandPlan plan)
    {
        Light sun = root.Add<Light>("Sun");
        sun.Transform.LocalAngles = new Vector3(48f, 32f, 0f);
        (sun.Color, sun.Fill) = (plan.Sun, plan.Shade);

        Material sky = root.Sky().Material;
        sky.Color = plan.Sky;
        sky.SetColor(Material.NEAR_COLOR, plan.Haze);
        MeshView sea = root.Sea().Standing(0f, Land.SEA_LEVEL, 0f);
        sea.Material.Color = plan.Sea;
        sea.Material.SetColor(Material.NEAR_COLOR, plan.Shallows);
        sea.Material.SetColor(Material.FOG_COLOR, plan.Haze);
    }

    private static void Hop(Transform building, float t) =>
        building.LocalPosition = building.LocalPosition with { Y = HOP_HEIGHT * MathF.Sin(Math.Clamp(t, 0f, 1f) * MathF.PI) };

    private static void AddRush(Transform root, Island island)
    {
        MeshView flags = root.Mesh(rushFlags.Value).Hidden();
        island.OnIslandRush.Add(isActive =>
        {
            if (isActive && !flags.SceneObject.IsActive)
                flags.Animate(RISE_SECONDS, t => flags.Transform.LocalScale = new Vector3(1f, t, 1f), Curve.OutBack);
            flags.SceneObject.SetActive(isActive);
        });
    }

    /// <summary>Celebrates a finished island: the buildings hop one after the other, and decorations rise along the shore.</summary>
    private static void AddFeast(Transform root, Island island, Mesh mesh)
    {
        for (int i = 0; i < island.Items.Count; i++)
        {
            (Transform building, float start) = (island.Items[i].Transform, i * HOP_DELAY);
            island.OnIslandCompleted.Add(() =>
                building.Animate(start + HOP_SECONDS, t =>
                    Hop(building, (t * (start + HOP_SECONDS) - start) / HOP_SECONDS), Curve.Linear));
        }

        MeshView feast = root.Mesh(mesh).Hidden();
        island.OnIslandCompleted.Add(() =>
        {
            feast.Show();
            feast.Animate(RISE_SECONDS, t => feast.Transform.LocalScale = new Vector3(1f, t, 1f), Curve.OutBack);
        });
    }
}
