namespace Kestrane.Tolvik;

/// <summary>
/// The player's account outside the game server: identity, statistics, owned items, profile and a few settings.
/// A refusal is thrown as <see cref="HostedAccountException"/>. Go through <see cref="Client.CallHosted{T}"/>.
/// </summary>
public interface IHostedAccount
{
    /// <summary>The login that the calls belong to. A login is complete once its ticket is set here.</summary>
    string? SessionTicket { get; set; }

    /// <summary>Creates the account when the device has none yet.</summary>
    Task<HostedLogin> LoginWithDevice(string deviceId);

    /// <summary>
    /// The time of the latest intact copy, after a login was refused because the player's data is damaged. Null when there is none.
    /// </summary>
    /// <param name="accessToken">Set when the login was one with Facebook.</param>
    Task<DateTimeOffset?> FindCopy(string deviceId, string? accessToken);

    /// <summary>Replaces the player's damaged data with the latest copy. Without a copy, the player starts from the beginning.</summary>
    Task GoOnFromCopy(string deviceId, string? accessToken);

    /// <summary>Refused when no account is linked to the Facebook player. <see cref="LoginWithApple"/> does the same.</summary>
    Task<HostedLogin> LoginWithFacebook(string accessToken);
    Task<HostedLogin> LoginWithApple(string identityToken);

    /// <summary>Refused when the Facebook player is linked to another account.</summary>
    Task LinkFacebook(string accessToken);
    Task LinkApple(string identityToken);

    /// <summary>Needs no login.</summary>
    Task<Dictionary<string, string>> GetTitleData(IReadOnlyList<string> keys);
    Task<List<HostedStatistic>> GetStatistics(IReadOnlyList<string> names);
    Task<List<HostedItem>> GetInventory();

    /// <summary>The player's own profile when no id is given.</summary>
    Task<HostedProfile> GetProfile(string? playerId = null);
    Task<List<CatalogRecord>> GetCatalog(string version);

    /// <summary>Works only on a server for developers.</summary>
    Task OpenContainer(string id, string version);
}
