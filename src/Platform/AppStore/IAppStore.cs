namespace Kestrane.Platform;

/// <summary>The device's own store, which takes payments in money.</summary>
public interface IAppStore
{
    /// <summary>Whether the device has a store. Without one, the game offers nothing for money.</summary>
    bool IsSupported { get; }

    /// <summary>Receipts of payments whose goods may not have reached the player yet. They are stored across restarts.</summary>
    IReadOnlyList<StoreReceipt> OpenReceipts { get; }

    /// <param name="hundredths">The price in the content, in hundredths of a dollar.</param>
    StorePrice FindPrice(string productId, long hundredths);

    /// <summary>Starts a payment. The receipt stays open until <see cref="Close"/> is called.</summary>
    /// <exception cref="PaymentException">The player hasn't paid.</exception>
    Task<StoreReceipt> Pay(string productId, StorePrice price);

    /// <summary>Closes the receipt, after the player has received the goods.</summary>
    void Close(StoreReceipt receipt);
}
