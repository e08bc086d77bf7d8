using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Turn;

public class LuckShould
{
    private const int TURNS = 12;

    /// <summary>A fault that needs bad luck must be repeatable.</summary>
    [Fact]
    public void BringTheSameTurnsAgain()
    {
        string[] turns = Play();
        Assert.Equal(turns, Play());
        Assert.Equal(TURNS, turns.Distinct().Count());
    }

    /// <summary>The places of the pillars, and the player's balance after each of them.</summary>
    private static string[] Play()
    {
        using var game = new PlayedBoard(at: "2026-01-06T10:00:00Z", events: []);
        return [.. Enumerable.Range(0, TURNS).Select(_ =>
        {
            game.CloseNews();
            game.Build();
            Vector3 place = game.Host.Scenes.FindAll<PillarScript>().Select(pillar => pillar.Transform.Position).MaxBy(place => place.X + place.Z);
            return $"{place}: {string.Join(' ', game.ServerBank.OrderBy(entry => entry.Key))}";
        })];
    }
}
