using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Raids;

public sealed class SocialGameShould : IDisposable
{
    private readonly PlayedGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void GoOnInANewMatchWhenTheServerEndsOne()
    {
        var played = new CoinGame(game.Client, SampleMatch.FIRST);
        var renewals = new List<Task>();
        played.OnMatchTerminate += renewals.Add;
        Assert.Equal(SampleMatch.FIRST, game.Await(played.Begin()));

        game.Await(game.Client.CallForText("Sample.EndMatch"));
        long before = Coins();
        Assert.Equal(SampleMatch.SECOND, game.Await(played.Win(7)));

        Assert.Equal(before + 7, Coins());
        Assert.True(Assert.Single(renewals).IsCompletedSuccessfully);
    }

    [Fact]
    public void LetTheNextOneBeginHoweverTheyEnd()
    {
        var first = new CoinGame(game.Client, SampleMatch.FIRST);
        game.Await(first.Begin());
        var next = new CoinGame(game.Client, SampleMatch.OTHER);
        Task<string> begun = next.Begin();
        game.Run(5f);
        Assert.False(begun.IsCompleted);

        first.LeaveMatch();
        Assert.Equal(SampleMatch.OTHER, game.Await(begun));

        // Leaving a match that has been replaced doesn't affect the running one.
        first.LeaveMatch();
        Assert.Equal(SampleMatch.OTHER, game.Await(next.Win(1)));
    }

    [Fact]
    public void GiveUpOnASilentServer()
    {
        var played = new CoinGame(game.Client, SampleMatch.OTHER);
        game.Await(played.Begin());
        game.Cable.LosesAnswers = true;

        Assert.Throws<TimeoutException>(() => game.Await(played.End(), 120f));
        game.Cable.LosesAnswers = false;
        game.Cable.Cut();

        Assert.Equal(SampleMatch.FIRST, game.Await(new CoinGame(game.Client, SampleMatch.FIRST).Begin(), 60f));
    }

    private long Coins() => game.Server.Look(game.Login.playfabResult.PlayerId, player => player.Balances["CN"]);

    private sealed class CoinGame(Client client, string matchId) : SocialGame(client, matchId, "Coins")
    {
        private const long WIN = 5, END = 6;

        public async Task<string> Begin() => (await JoinMatch<State>()).name;
        public async Task<string> Win(int coins) => (await Ask<State>(WIN, ("coins", coins))).name;
        public Task End() => QuitGame<State>(END, ("coins", 1));

        private sealed record State(string name);
    }
}
