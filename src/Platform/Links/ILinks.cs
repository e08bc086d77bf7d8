namespace Kestrane.Platform;

/// <summary>Opens web pages and other links outside the game.</summary>
public interface ILinks
{
    /// <summary>Opens a web page or a new e-mail in the player's default program. Returns false if there is none.</summary>
    bool Open(Uri address);

    /// <summary>Opens an address like <see cref="Open"/>, but only returns true if the program confirms it.</summary>
    Task<bool> Show(Uri address) => Task.FromResult(Open(address));
}
