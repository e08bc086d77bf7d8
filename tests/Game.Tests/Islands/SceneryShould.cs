using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Islands;

public sealed class SceneryShould : IDisposable
{
    private readonly PlayedSampleBoard game = new();

    public void Dispose() => game.Dispose();

    /// <summary>The levels include some after the last island, where the scenery starts over.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    [InlineData(21)]
    [InlineData(40)]
    [InlineData(45)]
    public void LookLikeTheIslandOfTheLevel(int level)
    {
        var islands = new IslandsInfo();
        Assert.Equal($"Skies/{islands.FindByLevel(islands.GetIslandInfoLevel(level))!.AssetsName}", Find(Open(), level, "sky"));
    }

    /// <summary>The second case has an invalid date, the third one names scenery that doesn't exist, and the last feast is over.</summary>
    [Theory]
    [InlineData("2000-01-01T00:00:00Z", "2999-01-01T00:00:00Z", "Skies/Snowy", "Skies/Snowy")]
    [InlineData("winter", "2999-01-01T00:00:00Z", "Skies/Snowy", "Skies/Meadow")]
    [InlineData("2000-01-01T00:00:00Z", "2999-01-01T00:00:00Z", "Skies/Green", "Skies/Meadow")]
    [InlineData("2000-01-01T00:00:00Z", "2001-01-01T00:00:00Z", "Skies/Snowy", "Skies/Meadow")]
    public void BeDressedUpForFeasts(string start, string end, string piece, string sky) => Assert.Equal(sky, Find(
        Open($$"""{"events":[{"start_time":"{{start}}","end_time":"{{end}}","assetsAddress":["{{piece}}"]}]}"""), level: 1, "sky"));

    private EnvironmentManager Open(string events = "")
    {
        var titles = new TitleData();
        titles.Init(new() { ["environment_special_events"] = events });
        var scenery = new EnvironmentManager(new Player(null!, titles, null!, null!, null, game.Host), titles, game.Host);
        game.Await(scenery.Init());
        return scenery;
    }

    private static string Find(EnvironmentManager scenery, int level, string id) =>
        scenery.GetEnvironmentAssets(level).Single(piece => piece.Id == id).Address;
}
