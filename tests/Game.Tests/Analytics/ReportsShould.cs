using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using ISession = Nakama.ISession;

namespace Kestrane.Tests.Analytics;

public class ReportsShould
{
    /// <summary>No report may contain a token or a passphrase, not even in the text of a failure.</summary>
    [Fact]
    public void HoldNoSecretsOfAnAccount()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(
            player => player.Level = 13, wrapTransport: network.Wrap, addFeatures: [typeof(Line)], at: "2026-01-10T11:30:00Z");
        game.AnswerNews();
        game.Build();
        game.AnswerNews();
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc";
        _ = game.Await(Record.ExceptionAsync(game.Player.GetServerTime).AsTask());
        network.RefusedPath = null;
        game.Run(11f);

        string[] sent = [.. network.Requests.Where(request => request.Path is "/v2/event" or "/api/event/anonymous").Select(request => request.Body)];
        ISession session = game.Managers.Features.Get<Line>().Client.session!;
        string[] secrets =
        [
            session.AuthToken, session.RefreshToken, game.Player.GetPlayFabSessionTicket(), game.Server.Key,
            DeviceInfoProvider.GetDeviceIdentifier(game.Host.Preferences)
        ];
        Assert.NotEmpty(sent);
        Assert.All(secrets, secret => Assert.True(secret.Length > 8));
        Assert.All(sent, body => Assert.All(secrets, secret => Assert.DoesNotContain(secret, body)));
    }

    private sealed class Line(Client client) : IFeature
    {
        public Client Client => client;
    }
}
