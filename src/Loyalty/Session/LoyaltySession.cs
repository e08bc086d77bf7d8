namespace Brumedo.Loyalty.Session;

/// <summary>What the gateway knows the player by. Both are null before the login.</summary>
/// <param name="authToken">Renews the session.</param>
/// <param name="accessToken">The token that is sent with every request.</param>
internal sealed class LoyaltySession(string? authToken, string? accessToken)
{
    public string? AuthToken { get; } = authToken;
    public string? AccessToken { get; } = accessToken;
}

internal interface ISessionProvider
{
    LoyaltySession GetSession();
}

/// <summary>The purpose of a handoff. Sent by name.</summary>
internal enum SessionHandoffType
{
    LOGIN,
    IDENTITY_UPGRADE,
    ACCOUNT_LINK
}

/// <summary>A login that waits for the game's server to vouch for it.</summary>
/// <param name="ExpiresAt">In Unix milliseconds.</param>
internal sealed record SessionHandoff(string HandoffId, long ExpiresAt);
