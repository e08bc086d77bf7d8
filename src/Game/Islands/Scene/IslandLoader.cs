namespace Kestrane.Ombrix;

/// <summary>Creates islands from their templates, each below its own object.</summary>
public sealed class IslandLoader : Component
{
    private const string FOLDER = "Islands/";
    private const string LAST_ISLAND = "IslandLast";

    private readonly List<Asset<ILayout<Component>>> loaded = [];

    private IslandsInfo Islands => field ??= Host.Assets.Load<IslandsInfo>("EnvironmentData/IslandsInfo").Result!;

    /// <summary>Loads the island of a level, as the requested kind of view.</summary>
    /// <param name="fits">
    /// Whether an island with so many buildings will do. A server that is older or newer than the game may have another island there: the first that
    /// fits takes its place, as the player would be stuck at a building that isn't seen.
    /// </param>
    public async Task<T> LoadIsland<T>(int level, Func<int, bool> fits) where T : Component
    {
        IslandInfo island = Islands.FindByLevel(Islands.GetIslandInfoLevel(level))
            ?? throw new InvalidOperationException($"There is no island for level {level}.");
        foreach (string name in IslandsInfo.AssetNames.Prepend(island.AssetsName))
        {
            if (await Load(name) is IslandLayout known && fits(known.Buildings.Count()))
                return Show<T>(known);
        }

        return Show<T>(await Load(island.AssetsName));
    }

    /// <summary>Loads the island that the player sees after the last one.</summary>
    public async Task<T> LoadLastIsland<T>() where T : Component => Show<T>(await Load(LAST_ISLAND));

    public void Release()
    {
        foreach (Asset<ILayout<Component>> template in loaded)
            template.Release();
        loaded.Clear();
    }

    private T Show<T>(ILayout<Component> layout) where T : Component
    {
        if (typeof(T) == typeof(IslandAttack) && layout is IslandLayout island)
            layout = new IslandAttackLayout(island);

        T view = this.Add(layout).SceneObject.Get<T>()
            ?? throw new InvalidOperationException($"{layout.GetType().Name} can't be shown as {typeof(T).Name}.");
        view.IsEnabled = true;
        return view;
    }

    private async Task<ILayout<Component>> Load(string name)
    {
        Asset<ILayout<Component>> template = Host.Assets.Load<ILayout<Component>>(FOLDER + name);
        loaded.Add(template);
        ILayout<Component> layout = await template ?? throw new InvalidOperationException($"The island {name} has no template.");
        if (layout is IslandLayout island)
            await island.Prepare(Host);
        return layout;
    }
}
