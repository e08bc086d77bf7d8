namespace Kestrane.Rules;

/// <summary>What the server's refusals say where the game recognises them by their text.</summary>
public static class RefusalTexts
{
    /// <summary>The login has ended. The web socket's library passes on nothing but the text.</summary>
    public const string TOKEN_INVALID = "Missing or invalid token";

    public const string MATCH_NOT_FOUND = "Match not found";
    public const string INSUFFICIENT_FUNDS = "InsufficientFunds";

    /// <summary>The other player has too many friends or friend requests.</summary>
    public const string INBOX_FULL = "user inbox full";

    /// <summary>The player has had the present for connecting Facebook.</summary>
    public const string GIVEN_ALREADY = "item not found in user inventory: facebook_connected";

    /// <summary>The two can't build another house together.</summary>
    public const string CANNOT_BUILD = "PartnershipValidationError";

    /// <summary>Nobody has asked the player to build a house together.</summary>
    public const string NOT_ASKED = "PendingPartnershipRequestNotFoundError";

    /// <summary>The beginning of the text. The game tries again later.</summary>
    public const string BUSY = "Service unavailable";
}
