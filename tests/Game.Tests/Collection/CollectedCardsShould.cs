using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Collection;

/// <summary>The real game and the real server, with cards on pillars and in prizes.</summary>
public class CollectedCardsShould
{
    /// <summary>The chase runs, and the album has just begun.</summary>
    private const string DAY = "2026-01-21T12:30:00Z";

    [Fact]
    public void ComeFromPillarsWithTheRestOfTheBet()
    {
        using var game = new PlayedBoard(player => player.Level = 14, at: DAY, content: new()
        {
            ["outcomes"] = """{ "first": ["card_101_9_bundle", "card_101_9_bundle", "card_110_3_bundle"] }"""
        });
        CardsCollection cards = game.Managers.Features.Get<CardsCollection>();
        (long stars, long blueStars) = (game.Player.GetStars(), game.Player.GetBlueStars());

        for (int card = 0; card < 3; card++)
        {
            game.Build();
            game.AssertEqualBooks();
        }

        Assert.Equal((2, 1), (cards.GetCardById("card_101_9").Count, cards.GetCardById("card_110_3").Count));
        Assert.Equal((stars + 5 + 1, blueStars + 5), (game.Player.GetStars(), game.Player.GetBlueStars()));
    }
}
