namespace Kestrane.Tolvik;

/// <summary>The reasons for which calls to the backend fail.</summary>
public enum TolvikErrorCode
{
    ServiceUnavailable = 0,
    InsufficientFunds = 1,
    Other = 2,
    InvalidReceipt = 3,
    PurchaseFailed = 4,
    ShopNotInitialized = 5,
    Conflict = 6,

    /// <summary>The server takes no new players for a moment. Those with an account can sign in.</summary>
    Crowded = 8,

    /// <summary>The player's data on the server is damaged. The player can continue from a copy.</summary>
    Damaged = 15,
    AuthTokenInvalid = 16,
    PushNotificationTokenInvalid = 17,
    FailedPrecondition = 9,

    /// <summary>The server is reachable, but fails over this call. Whether it has carried it out, or still will, is open.</summary>
    Unanswered = 100,

    /// <summary>The server has failed over this call. It hasn't carried it out, and never will.</summary>
    Withdrawn = 101,

    /// <summary>The server doesn't accept this game's server key.</summary>
    KeyRefused = 401,

    /// <summary>The server's disk is full. It saves nothing until there is space again.</summary>
    NoRoom = 507
}
