namespace Kestrane.Platform;

/// <summary>The store of desktops, where nothing can be bought with money.</summary>
public sealed class NoAppStore : IAppStore
{
    public bool IsSupported => false;
    public IReadOnlyList<StoreReceipt> OpenReceipts => [];

    public StorePrice FindPrice(string productId, long hundredths) => throw new NotSupportedException("There is no shop that takes money.");
    public Task<StoreReceipt> Pay(string productId, StorePrice price) =>
        Task.FromException<StoreReceipt>(new PaymentException("There is no shop that takes money."));
    public void Close(StoreReceipt receipt) { }
}
