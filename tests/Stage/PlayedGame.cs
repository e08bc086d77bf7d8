using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>The game with the real server and a player who is logged in. Its clock only advances when the test runs it.</summary>
public class PlayedGame : HeadlessGame
{
    public const string DEVICE = "a device";

    /// <param name="wrapTransport">Adds faults between the game and the server that no server can cause.</param>
    public PlayedGame(Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) : base(typeof(Client).Assembly)
    {
        Server = new StartedServer(Host.Clock.Provider);
        ErrorsOutside = Server.TakeErrors;
        Cable = new NetworkCable(Server.Address.Port);
        Client = NewClient(wrapTransport);
        EventsManager.Instance.OnEvent += Record;
        Login = this.Await(Client.AnonymousLogin(DEVICE));
    }

    public StartedServer Server { get; }
    public NetworkCable Cable { get; }
    public Client Client { get; }
    public LoginResult Login { get; }

    /// <summary>The game's reports so far.</summary>
    public List<IReadOnlyDictionary<string, string>> Events { get; } = [];

    /// <summary>Creates a client for another player, who isn't logged in yet.</summary>
    public Client NewClient(Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) =>
        new("furrowmint", Server.Address.Host, Cable.Port, Server.Key, false, Host, wrapTransport);

    public override void Dispose()
    {
        EventsManager.Instance.OnEvent -= Record;
        Client.Dispose();
        base.Dispose();
        Cable.Dispose();
        Server.Dispose();
    }

    private void Record(IReadOnlyDictionary<string, string> sent) => Events.Add(sent);
}
