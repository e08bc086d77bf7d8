namespace Kestrane.Platform;

/// <summary>The device's own shop, which takes money.</summary>
public interface IAppStore
{
    /// <summary>Whether the device has a store. Without one, nothing is offered for money.</summary>
    bool IsSupported { get; }

    /// <summary>Receipts that were paid, but whose goods may not have reached the player yet. They are kept across restarts.</summary>
    IReadOnlyList<StoreReceipt> OpenReceipts { get; }

    /// <param name="hundredths">The catalog's price, in hundredths of a dollar.</param>
    StorePrice FindPrice(string productId, long hundredths);

    /// <summary>Lets the player pay. The receipt stays open until it is closed.</summary>
    /// <exception cref="PaymentException">The player hasn't paid.</exception>
    Task<StoreReceipt> Pay(string productId, StorePrice price);

    /// <summary>Closes the receipt, once the player has the goods.</summary>
    void Close(StoreReceipt receipt);
}
