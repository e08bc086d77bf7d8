using Kestrane.Ombrix;

namespace Kestrane.Tests.Islands;

/// <summary>On machines without a graphics card, each visible triangle takes almost half a kilobyte.</summary>
public class FormsShould
{
    private const int MOST_OF_AN_ISLAND = 40_000;

    /// <summary>The limit for one island around the board. Ten or more of them are visible at once.</summary>
    private const int MOST_IN_THE_SEA = 10_000;

    public static TheoryData<string> Islands =>
        [.. typeof(IslandLayout).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IslandLayout))).Select(type => type.FullName!)];

    public static TheoryData<string> Seas => [.. Themes.Names];

    [Theory]
    [MemberData(nameof(Islands))]
    public void KeepIslandsBelowTheirLimitOfTriangles(string island)
    {
        var layout = (IslandLayout)Activator.CreateInstance(typeof(IslandLayout).Assembly.GetType(island)!)!;
        var plan = (IslandPlan)layout.Light;
        int triangles = plan.Ground.TriangleCount + plan.Feast.TriangleCount + plan.Buildings.Sum(building => building.Mesh.TriangleCount);
        Assert.InRange(triangles, 1, MOST_OF_AN_ISLAND);
    }

    [Theory]
    [MemberData(nameof(Seas))]
    public void KeepTheSeaBelowItsLimitOfTriangles(string theme) =>
        Assert.All(Themes.Find(theme).Islands, island => Assert.InRange(island.TriangleCount, 1, MOST_IN_THE_SEA));
}
