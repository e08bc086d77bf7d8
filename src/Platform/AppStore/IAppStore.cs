namespace Kestrane.Platform;

/// <summary>The device's own shop, which takes money.</summary>
public interface IAppStore
{
    /// <summary>Whether there is one. Without it nothing is offered for money.</summary>
    bool IsSupported { get; }

    /// <summary>Lets the player pay. Ends with the number of the purchase when the server has been told of it; fails otherwise.</summary>
    Task<string> Buy(string productId);
}
