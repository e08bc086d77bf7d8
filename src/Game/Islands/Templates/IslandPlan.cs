namespace Kestrane.Ombrix;

/// <summary>What an island looks like, and what is built on it.</summary>
internal sealed record IslandPlan : SkyLook
{
    public IslandPlan()
    {
        Haze = new Color(190, 232, 255);
        Shade = new Color(180, 184, 226);
    }

    public required Mesh Ground { get; init; }

    /// <summary>Appears when everything is built.</summary>
    public required Mesh Feast { get; init; }

    /// <summary>In the order in which the store offers them: from the smallest in front to the largest at the back.</summary>
    public required IReadOnlyList<PlannedBuilding> Buildings { get; init; }

    /// <summary>Swim or fly around the island; see <see cref="Roamers"/>.</summary>
    public IReadOnlyList<string> Life { get; init; } = ["seagull", "boat"];
}
