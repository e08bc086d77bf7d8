namespace Kestrane.Server;

/// <summary>Takes part in each login. Every class that implements it is found and asked, within the login's transaction.</summary>
public interface ILoginStep
{
    /// <summary>A new player has just been made: the place for what everybody starts with.</summary>
    void OnCreated(PlayerSession player)
    {
    }

    /// <summary>
    /// A player enters; the variables travel to the game with the login token. When she was last seen is still the end of her last visit.
    /// </summary>
    void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
    }
}
