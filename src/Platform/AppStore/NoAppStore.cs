namespace Kestrane.Platform;

/// <summary>On a desktop nothing costs money.</summary>
public sealed class NoAppStore : IAppStore
{
    public bool IsSupported => false;
    public Task<string> Buy(string productId) => Task.FromException<string>(new NotSupportedException("There is no shop that takes money."));
}
