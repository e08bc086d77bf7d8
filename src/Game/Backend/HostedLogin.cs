namespace Kestrane.Tolvik;

/// <summary>What a login to the hosted account answers.</summary>
public sealed class HostedLogin
{
    public string PlayerId { get; init; } = "";

    /// <summary>Goes with every later call of this login.</summary>
    public string SessionTicket { get; init; } = "";
    public bool NewlyCreated { get; init; }

    /// <summary>When the account was made.</summary>
    public DateTime Created { get; init; }
    public List<HostedStatistic> Statistics { get; init; } = [];
    public HostedProfile Profile { get; init; } = new();

    /// <summary>Texts that only the server writes, such as "inTutorial".</summary>
    public Dictionary<string, string> ReadOnlyData { get; init; } = [];
    public Dictionary<string, long> VirtualCurrency { get; init; } = [];
}
