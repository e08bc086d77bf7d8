namespace Kestrane.Ombrix;

/// <summary>The look of an island, and its buildings.</summary>
internal sealed record IslandPlan : SkyLook
{
    public IslandPlan()
    {
        Haze = new Color(190, 232, 255);
        Shade = new Color(180, 184, 226);
    }

    public required Mesh Ground { get; init; }

    /// <summary>The decorations that appear when everything is built.</summary>
    public required Mesh Feast { get; init; }

    /// <summary>The buildings in the order of the store: from the smallest in front to the largest at the back.</summary>
    public required IReadOnlyList<PlannedBuilding> Buildings { get; init; }

    /// <summary>The names of the animals and boats that move around the island; see <see cref="Roamers"/>.</summary>
    public IReadOnlyList<string> Life { get; init; } = ["seagull", "boat"];
}
