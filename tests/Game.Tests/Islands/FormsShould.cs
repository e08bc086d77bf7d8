using Kestrane.Ombrix;

namespace Kestrane.Tests.Islands;

/// <summary>Where the processor draws, each triangle that is seen takes almost half a kilobyte.</summary>
public class FormsShould
{
    private const int MOST_OF_AN_ISLAND = 40_000;

    /// <summary>Of one island around the board; ten or more of them are seen at once.</summary>
    private const int MOST_IN_THE_SEA = 10_000;

    public static TheoryData<string> Islands =>
        [.. typeof(IslandLayout).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IslandLayout))).Select(type => type.FullName!)];

    public static TheoryData<string> Seas => [.. Themes.Names];

    [Theory]
    [MemberData(nameof(Islands))]
    public void LeaveRoomForOthersOnIslands(string island)
    {
        var layout = (IslandLayout)Activator.CreateInstance(typeof(IslandLayout).Assembly.GetType(island)!)!;
        var plan = (IslandPlan)layout.Light;
        int triangles = plan.Ground.TriangleCount + plan.Feast.TriangleCount + plan.Buildings.Sum(building => building.Mesh.TriangleCount);
        Assert.InRange(triangles, 1, MOST_OF_AN_ISLAND);
    }

    [Theory]
    [MemberData(nameof(Seas))]
    public void LeaveRoomForOthersAroundTheBoard(string theme) =>
        Assert.All(Themes.Find(theme).Islands, island => Assert.InRange(island.TriangleCount, 1, MOST_IN_THE_SEA));
}
