namespace Kestrane.Tolvik;

/// <summary>What a failed call to the backend means for the game.</summary>
public enum TolvikErrorCode
{
    ServiceUnavailable = 0,
    InsufficientFunds = 1,
    Other = 2,
    InvalidReceipt = 3,
    PurchaseFailed = 4,
    ShopNotInitialized = 5,
    Conflict = 6,

    /// <summary>What the server has stored of the player is damaged. She may go on from a copy.</summary>
    Damaged = 15,
    AuthTokenInvalid = 16,
    PushNotificationTokenInvalid = 17,
    FailedPrecondition = 9,

    /// <summary>The server is there, but fails over this call.</summary>
    Unanswered = 100,

    /// <summary>The server lets nobody in who shows this game's key.</summary>
    KeyRefused = 401,

    /// <summary>The server's disk is full. Nothing changes until there is room again.</summary>
    NoRoom = 507
}
