namespace Kestrane.Ombrix;

/// <summary>An island as a target of attacks.</summary>
internal sealed class IslandAttackLayout(IslandLayout island) : WorldLayout<IslandAttack>
{
    protected override void Build(Transform root, IslandAttack view)
    {
        island.AddLand(root);
        foreach ((PlannedBuilding building, Vector2 place) in island.Buildings)
            view.islandItemAttack.Add(
                root.Add(new IslandItemAttackLayout(view.Items.Count + 1, building)).Standing(place.X, 0f, place.Y));
    }
}
