namespace Kestrane.Tolvik;

/// <summary>
/// The player's account outside the game server: identity, statistics, owned items, profile and a few settings.
/// A refusal is thrown as <see cref="HostedAccountException"/>. Go through <see cref="Client.CallHosted{T}"/>.
/// </summary>
public interface IHostedAccount
{
    /// <summary>Says whose account the calls are for. A login counts once its ticket stands here, not before.</summary>
    string? SessionTicket { get; set; }

    /// <summary>Makes the account when the device has none yet.</summary>
    Task<HostedLogin> LoginWithDevice(string deviceId);

    /// <summary>When the player was last whole, after a login that was refused because what is stored of her is damaged. Null for never.</summary>
    Task<DateTimeOffset?> FindCopy(string deviceId);

    /// <summary>Puts what the player had then in the damaged one's place; without a copy, she begins anew.</summary>
    Task GoOnFromCopy(string deviceId);

    /// <summary>Refused when nobody is linked to it. The same holds for Apple.</summary>
    Task<HostedLogin> LoginWithFacebook(string accessToken);
    Task<HostedLogin> LoginWithApple(string identityToken);

    /// <summary>Refused when it belongs to another player.</summary>
    Task LinkFacebook(string accessToken);
    Task LinkApple(string identityToken);

    /// <summary>Needs no login.</summary>
    Task<Dictionary<string, string>> GetTitleData(IReadOnlyList<string> keys);
    Task<List<HostedStatistic>> GetStatistics(IReadOnlyList<string> names);
    Task<List<HostedItem>> GetInventory();

    /// <summary>The own profile when no player is named.</summary>
    Task<HostedProfile> GetProfile(string? playerId = null);
    Task<List<CatalogRecord>> GetCatalog(string version);

    /// <summary>Only on a server for developers.</summary>
    Task OpenContainer(string id, string version);
}
