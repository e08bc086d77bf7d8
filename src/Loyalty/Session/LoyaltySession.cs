namespace Brumedo.Loyalty.Session;

/// <summary>The player's tokens for the gateway. Both are null before the login.</summary>
/// <param name="authToken">The token for renewing the session.</param>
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

/// <summary>A login that the game's server still has to confirm.</summary>
/// <param name="ExpiresAt">The time in Unix milliseconds.</param>
internal sealed record SessionHandoff(string HandoffId, long ExpiresAt);
