namespace Kestrane.Tolvik;

/// <summary>How a purchase was paid, as statistics and reports name it.</summary>
public static class PaymentMethods
{
    /// <summary>With money, in the device's store.</summary>
    public const string APP_STORE = "RM-STORE";

    /// <summary>With money, in the publisher's web shop.</summary>
    public const string WEB_SHOP = "RM-BRUMEDO";
}
