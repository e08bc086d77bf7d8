using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed class SocketShould : IDisposable
{
    private readonly PlayedGame game = new();

    private SocketWrapper Socket => game.Client.SocketWrapper!;
    private string PlayerId => game.Login.playfabResult.PlayerId;

    public void Dispose() => game.Dispose();

    [Fact]
    public void CountARequestOnceWhenItsReplyIsLostWithTheConnection()
    {
        Assert.Equal("""{"name":"first match"}""", game.Await(Socket.JoinMatchAsync(SampleMatch.FIRST))?.Text);
        long before = Coins();
        game.Cable.LosesAnswers = true;

        Task<MatchState?> request = Win(7);
        game.RunUntil(() => Coins() == before + 7);
        game.Cable.LosesAnswers = false;
        game.Cable.Cut();
        MatchState? reply = game.Await(request, 60f);

        Assert.Contains($"\"coins\":{before + 7}", reply?.Text);
        Assert.Equal(before + 7, Coins());
    }

    [Fact]
    public void CarryARequestOverToTheMatchThatReplacesALostOne()
    {
        game.Await(Socket.JoinMatchAsync(SampleMatch.FIRST));
        game.Await(game.Client.CallForText("Sample.EndMatch"));
        Socket.OnMatchTerminate += ended =>
        {
            Assert.Equal(SampleMatch.FIRST, ended);
            Socket.QuitMatch();
            Socket.JoinMatchAsync(SampleMatch.SECOND).Forget("Joining the next match");
        };
        long before = Coins();

        MatchState? reply = game.Await(Win(7));

        Assert.Contains(SampleMatch.SECOND, reply?.Text);
        Assert.Equal(before + 7, Coins());
    }

    [Fact]
    public void JoinTheNextMatchOnceTheLastOneWasQuit()
    {
        game.Await(Socket.JoinMatchAsync(SampleMatch.FIRST));
        game.Await(game.Client.CallForText("Sample.EndMatch"));
        Task<MatchState?> next = Socket.JoinMatchAsync(SampleMatch.SECOND);
        game.Run(60f);
        Assert.False(next.IsCompleted);

        Socket.QuitMatch();

        Assert.Contains(SampleMatch.SECOND, game.Await(next)?.Text);
    }

    [Fact]
    public void IgnoreTheLateStateOfTheLastMatch()
    {
        Task<MatchState?> former = Socket.JoinMatchAsync(SampleMatch.FIRST);
        Socket.QuitMatch();

        Assert.Contains(SampleMatch.OTHER, game.Await(Socket.JoinMatchAsync(SampleMatch.OTHER))?.Text);
        game.Await(former);
    }

    [Fact]
    public void TellWhenAFollowedPlayerComesAndGoesAlsoAfterAReconnection()
    {
        var seen = new List<string>();
        Socket.OnPresence += (joins, leaves) => seen.AddRange([.. joins.Select(id => "+" + id), .. leaves.Select(id => "-" + id)]);
        string friendId;

        using (Client friend = game.NewClient())
        {
            friendId = game.Await(friend.AnonymousLogin("another device")).playfabResult.PlayerId;
            game.Await(Socket.FollowUsers([friendId]));
            game.RunUntilTold(() => seen.Count == 1);

            int lost = 0;
            Socket.OnNotificationsMissed += () => lost++;
            friend.SocketWrapper!.OnNotificationsMissed += () => lost++;
            game.Cable.Cut();
            game.RunUntilTold(() => lost == 2);
            game.Await(friend.SocketWrapper!.ReturnFromBackground());
            game.Await(Socket.ReturnFromBackground());
            game.RunUntilTold(() => seen.Count == 2);
        }

        game.RunUntilTold(() => seen.Count == 3);
        Assert.Equal(["+" + friendId, "+" + friendId, "-" + friendId], seen);
    }

    [Fact]
    public void HideThePlayerWhoseGameIsInTheBackground()
    {
        var seen = new List<string>();
        Socket.OnPresence += (joins, leaves) => seen.AddRange([.. joins.Select(_ => "here"), .. leaves.Select(_ => "away")]);
        using Client friend = game.NewClient();
        string friendId = game.Await(friend.AnonymousLogin("another device")).playfabResult.PlayerId;
        game.Await(Socket.FollowUsers([friendId]));
        game.RunUntilTold(() => seen.Count == 1);

        friend.SocketWrapper!.SetAway(true);
        game.RunUntilTold(() => seen.Count == 2);
        friend.SocketWrapper!.SetAway(false);
        game.RunUntilTold(() => seen.Count == 3);
        Assert.Equal(["here", "away", "here"], seen);
    }

    [Fact]
    public void EndTheLoginWhenThePlayerLogsInElsewhere()
    {
        int revoked = 0;
        game.Client.OnSessionRevoked += () => revoked++;
        var elsewhere = new Nakama.Client("http", game.Server.Address.Host, game.Server.Address.Port, game.Server.Key);
        var device = new Dictionary<string, string> { ["device_id"] = "elsewhere" };

        Nakama.ISocket socket = Nakama.Socket.From(elsewhere);
        Task connection = Task.Run(async () => await socket.ConnectAsync(await elsewhere.AuthenticateDeviceAsync(PlayedGame.DEVICE, vars: device)));
        game.RunUntilTold(() => revoked == 1 && connection.IsCompletedSuccessfully);

        Assert.Equal(TolvikErrorCode.AuthTokenInvalid, Assert.Throws<TolvikException>(() => game.Await(game.Client.GetServerTime())).error);
        socket.CloseAsync().Forget("Ending the other game");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EndTheLoginOnlyIfItCantBeRenewed(bool isRenewable)
    {
        var library = new Nakama.Client("http", game.Server.Address.Host, game.Server.Address.Port, game.Server.Key);
        Nakama.ISession login = game.Await(Task.Run(() => library.AuthenticateDeviceAsync("another device")));
        Nakama.ISession refused = Nakama.Session.Restore(login.AuthToken + "0", login.RefreshToken);
        int revoked = 0;
        using var socket = new SocketWrapper(library, refused, Renew, game.Host);
        socket.OnSessionRevoked += () => revoked++;

        Exception? failure = Record.Exception(() => game.Await(socket.Init(), 10f));
        Assert.Equal((isRenewable, isRenewable ? 0 : 1), (socket.IsOpen, revoked));
        Assert.Equal(isRenewable, failure == null);

        async Task<bool> Renew() => isRenewable && await Task.Run(() => library.SessionRefreshAsync(refused)) != null;
    }

    [Fact]
    public void ReconnectAfterAnOutageAndFetchMissedNotifications()
    {
        int missed = 0;
        Socket.OnNotificationsMissed += () => missed++;
        game.Server.Stop();
        game.RunUntilTold(() => missed == 1);

        game.Server.Start();
        game.Await(Socket.ReturnFromBackground(), 60f);

        Assert.Equal(2, missed);
        Assert.Equal(["socket_reconnect_started", "socket_refresh_started", "socket_unregistered", "socket_reconnect_ended", "socket_refresh_ended"],
            game.Events.Select(sent => sent["event"]).Where(name => name.StartsWith("socket_re", StringComparison.Ordinal)
                && name != "socket_requested" || name == "socket_unregistered"));
        Assert.NotNull(game.Await(Socket.JoinMatchAsync(SampleMatch.FIRST)));
    }

    [Fact]
    public void LeaveNoConnectionBehindWhenTheGameEndsWhileItOpens()
    {
        string friendId;
        using (Client friend = game.NewClient())
            friendId = game.Await(friend.AnonymousLogin("another device")).playfabResult.PlayerId;

        Task? disposal = null;
        using Client leaving = game.NewClient();
        EventsManager.Instance.OnEvent += LeaveWhileTheLineOpens;
        leaving.AnonymousLogin("another device").Forget("Coming back");
        game.RunUntil(() => disposal is { IsCompleted: true });
        EventsManager.Instance.OnEvent -= LeaveWhileTheLineOpens;
        game.Run(1f);

        IReadOnlyList<string>? online = null;
        Socket.OnPresence += (joins, _) => online = joins;
        game.Await(Socket.FollowUsers([friendId]));
        game.RunUntilTold(() => online != null);
        Assert.Empty(online!);

        void LeaveWhileTheLineOpens(IReadOnlyDictionary<string, string> sent)
        {
            if (sent["event"] != "socket_requested")
                return;

            game.Cable.Pause = RealTime.Pass(0.4, "The line opens slowly");
            disposal = Task.Run(async () =>
            {
                await RealTime.Pass(0.2, "The game is left while the line opens");
                leaving.Dispose();
            });
        }
    }

    [Fact]
    public void NotBeNeededForALogin()
    {
        game.Cable.EndsSockets = true;
        using Client other = game.NewClient();

        LoginResult login = game.Await(other.AnonymousLogin("another device"), 60f);

        Assert.NotEqual(PlayerId, login.playfabResult.PlayerId);
        game.Await(other.GetServerTime());
        game.RunUntil(() => game.Events.Any(sent => sent["event"] == "authenticate_device_async_failed"));
    }

    private Task<MatchState?> Win(int coins) => Socket.SendMatchStateAsync(5, new Dictionary<string, object?> { ["coins"] = coins });

    private long Coins() => game.Server.Look(PlayerId, player => player.Balances["CN"]);
}
