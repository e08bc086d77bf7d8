using Kestrane.Stage;

namespace Kestrane.Tests.App;

public sealed class PlayedBoardShould
{
    [Fact]
    public void PlayOnTheDayAndWithTheContentOfItsTest()
    {
        using var game = new PlayedBoard(player => player.Level = 13, at: "2026-01-10T11:30:00Z", events: ["Gae"], content: new()
        {
            ["outcomes"] = """{ "first": ["gems", "sog"] }""",
            ["catalog"] = """{ "collectables": [{ "id": "gems", "name": "Gems", "grants": { "GM": 77 } }] }""",
        });
        Assert.Equal(new DateTime(2026, 1, 10), game.Host.Clock.Provider.GetUtcNow().Date);
        long gems = game.ServerBank["GM"];

        game.Build();

        Assert.Equal(gems + 77, game.ServerBank["GM"]);
        game.AssertEqualBooks();
    }
}
