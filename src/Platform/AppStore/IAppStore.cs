namespace Kestrane.Platform;

/// <summary>The device's own shop, which takes money.</summary>
public interface IAppStore
{
    /// <summary>Whether there is one. Without it nothing is offered for money.</summary>
    bool IsSupported { get; }

    /// <summary>What was paid, but isn't known to have reached the player yet. It outlasts the game.</summary>
    IReadOnlyList<StoreReceipt> OpenReceipts { get; }

    /// <param name="hundredths">The catalog's price, in hundredths of a dollar.</param>
    StorePrice FindPrice(string productId, long hundredths);

    /// <summary>Lets the player pay. The receipt stays open until it is closed.</summary>
    /// <exception cref="PaymentException">She hasn't.</exception>
    Task<StoreReceipt> Pay(string productId, StorePrice price);

    /// <summary>The player has what she has paid for.</summary>
    void Close(StoreReceipt receipt);
}
