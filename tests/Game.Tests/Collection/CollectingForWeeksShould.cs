using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Collection;

/// <summary>Cards from turns, packs, jokers and friends, in the real game against the real server.</summary>
public class CollectingForWeeksShould
{
    /// <summary>Players get more cards than usual, so that a few weeks are enough. Balances are compared after each card.</summary>
    [Fact]
    public void FillAnAlbumAndBeginAnewWithEqualBooks()
    {
        using var player = new SimulatedPlayer(
            seed: 5, at: "2026-01-20T19:00:00Z", prepare: session => session.Level = 14,
            content: new()
            {
                ["cards"] = """{ "onPillars": 6, "newCards": 60, "jokers": 5, "odds": { "1": 45, "2": 25, "3": 16, "4": 10, "5": 4 } }""",
            });
        int most = 0, ofChase = 0, begunAnew = 0;
        player.OnActed += _ =>
        {
            CardsCollection cards = player.Managers.Features.Get<CardsCollection>();
            most = Math.Max(most, cards.GetNumberOfUniqueCollectedCards());
            ofChase = Math.Max(ofChase, cards.Cards.Count(card => card is { Id: Tolvik.Card.MID_CHASE, Count: > 0 }));
            SeasonalAlbumsManager albums = player.Managers.Features.Get<SeasonalAlbumsManager>();
            if (albums.IsAvailable())
                begunAnew = Math.Max(begunAnew, albums.CompletionCount);
        };

        player.PlayDays(Length.Of(brief: 1, full: 14));

        Assert.InRange(most, Length.Of(brief: 3, full: 81), 81);
        Assert.InRange(ofChase, Length.Of(brief: 0, full: 9), 18);
        Assert.True(begunAnew >= Length.Of(brief: 0, full: 1));
    }
}
