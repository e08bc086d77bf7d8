namespace Kestrane.Platform;

/// <summary>The form in which players type their name and passphrase. It stays open until the server accepts them or the player closes it.</summary>
public interface IAccountWindow
{
    /// <param name="enter">Called with the name, the passphrase, and whether the player wants a new account. Returns an error text for the
    /// player, or null.</param>
    Task SignIn(Func<string, string, bool, Task<string?>> enter);

    /// <param name="change">Called with the new passphrase. Returns an error text for the player, or null.</param>
    Task ChangePassphrase(string name, Func<string, Task<string?>> change);
}
