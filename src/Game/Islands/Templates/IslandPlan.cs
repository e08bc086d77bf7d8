namespace Kestrane.Ombrix;

/// <summary>What an island looks like, and what is built on it.</summary>
internal sealed record IslandPlan
{
    public required Mesh Ground { get; init; }

    /// <summary>Appears when everything is built.</summary>
    public required Mesh Feast { get; init; }

    /// <summary>In the order in which the store offers them: from the smallest in front to the largest at the back.</summary>
    public required IReadOnlyList<PlannedBuilding> Buildings { get; init; }

    /// <summary>Swim or fly around the island; names of pictures.</summary>
    public IReadOnlyList<string> Life { get; init; } = ["seagull", "boat"];

    public Color Sea { get; init; } = new(16, 128, 214);
    public Color Shallows { get; init; } = new(52, 214, 206);
    public Color Sky { get; init; } = new(46, 155, 230);
    public Color Haze { get; init; } = new(190, 232, 255);
    public Color Sun { get; init; } = new(255, 236, 200);
    public Color Shade { get; init; } = new(180, 184, 226);
}
