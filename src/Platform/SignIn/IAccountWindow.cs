namespace Kestrane.Platform;

/// <summary>Where the player types what opens her account. It stays open until that is accepted or she closes it.</summary>
public interface IAccountWindow
{
    /// <param name="enter">With the name, the passphrase, and whether she wants a new account. Answers what is wrong, or null.</param>
    Task SignIn(Func<string, string, bool, Task<string?>> enter);

    /// <param name="change">With the new passphrase. Answers what is wrong, or null.</param>
    Task ChangePassphrase(string name, Func<string, Task<string?>> change);
}
