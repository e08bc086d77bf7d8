namespace Kestrane.Server;

/// <summary>
/// Counts what players do: missions, bars, passes, tournaments. Every class that implements it is found, and hears of each
/// action within the transaction of the call.
/// </summary>
internal interface IActionListener
{
    void OnAction(PlayerSession player, PlayerAction action);
}
