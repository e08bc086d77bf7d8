namespace Kestrane.Platform;

/// <summary>Shows what lies outside the game.</summary>
public interface ILinks
{
    /// <summary>A web page or a new mail, in the player's own program for it. False when there is none.</summary>
    bool Open(Uri address);

    /// <summary>Like <see cref="Open"/>, but also false when a program was found and fails.</summary>
    Task<bool> Show(Uri address) => Task.FromResult(Open(address));
}
