namespace Kestrane.Tolvik;

/// <summary>The reply to a login to the hosted account.</summary>
public sealed class HostedLogin
{
    public string PlayerId { get; init; } = "";

    /// <summary>Sent with every later call of this login.</summary>
    public string SessionTicket { get; init; } = "";
    public bool NewlyCreated { get; init; }

    public DateTime Created { get; init; }
    public List<HostedStatistic> Statistics { get; init; } = [];
    public HostedProfile Profile { get; init; } = new();

    /// <summary>Data that only the server can write, such as "inTutorial".</summary>
    public Dictionary<string, string> ReadOnlyData { get; init; } = [];
    public Dictionary<string, long> VirtualCurrency { get; init; } = [];
}
