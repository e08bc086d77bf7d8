namespace Kestrane.Server;

/// <summary>Takes part in each login. Every class that implements it is found and asked, within the login's transaction.</summary>
public interface ILoginStep
{
    /// <summary>Called when a new player has been created, to give them what all players start with.</summary>
    void OnCreated(PlayerSession player)
    {
    }

    /// <summary>
    /// Called at each login. The variables are sent to the game with the login token. <see cref="PlayerSession.LastSeen"/> is still the end
    /// of the last visit.
    /// </summary>
    void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
    }
}
