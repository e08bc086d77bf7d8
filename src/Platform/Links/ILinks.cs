namespace Kestrane.Platform;

/// <summary>Shows what lies outside the game.</summary>
public interface ILinks
{
    /// <summary>A web page or a new mail, in the player's own program for it. False when there is none.</summary>
    bool Open(Uri address);

    /// <summary>The same, but hears also of a program that was found and fails.</summary>
    Task<bool> Show(Uri address) => Task.FromResult(Open(address));
}
