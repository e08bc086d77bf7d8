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
    AuthTokenInvalid = 16,
    PushNotificationTokenInvalid = 17,
    FailedPrecondition = 9
}
