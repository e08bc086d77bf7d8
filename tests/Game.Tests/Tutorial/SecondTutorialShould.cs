using Kestrane.Stage;

namespace Kestrane.Tests.Tutorial;

public sealed class SecondTutorialShould
{
    /// <summary>The device remembers the progress of its last player, who may be another one.</summary>
    [Fact]
    public void BeginWhereThePlayerIs()
    {
        using var game = new PlayedBoard(
            player => player.Write("validated_tutorial", new { IsActive = true, Index = 0 }),
            device =>
            {
                device.SetText("ValidatedTutorialPlayer", "somebody");
                device.SetInt("ValidatedTutorialIndex", 1000);
            });
        Assert.True(game.Player.IsInValidatedTutorial);
    }

    /// <summary>The script contains treasures of an event that doesn't run, one of them at its end.</summary>
    [Fact]
    public void SkipTreasuresThatCantBeFound()
    {
        using var game = new PlayedBoard(
            player => player.Write("validated_tutorial", new { IsActive = true, Index = 0 }), events: [], content: new()
            {
                ["outcomes"] = """{ "first": ["pog"] }""",
                ["validated-tutorial"] = """
                    {
                      "states": [
                        { "stateList": [{ "type": "collectable", "id": "pinata_bat_collectable" }] },
                        { "stateList": [{ "type": "collectable", "id": "sog" }] },
                        { "stateList": [{ "type": "collectable", "id": "pinata_bat_collectable" }] }
                      ]
                    }
                    """
            });
        List<string> found = [];
        foreach (string id in (string[])["sog", "pog"])
            game.Models.Collectables.ById(id)!.OnGranted += treasure => found.Add(treasure.Id);

        game.Build();
        Assert.False(game.Player.IsInValidatedTutorial);
        game.Build();
        Assert.Equal(["sog", "pog"], found);
        game.AssertEqualBooks();
    }
}
