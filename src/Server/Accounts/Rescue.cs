namespace Kestrane.Server;

/// <summary>Lets a player with damaged rows go on: from the last intact copy, or from the beginning.</summary>
internal sealed class Rescue(Database database, Every<ILoginStep> steps)
{
    public PlayerCopy? FindCopy(string player) => database.FindCopy(player);

    public object GoOn(Store store, string player)
    {
        database.KeepDamaged();
        if (FindCopy(player) is { } copy)
        {
            copy.PutInto(store);
        }
        else
        {
            PlayerCopy.Clear(store, player);
            foreach (ILoginStep step in steps)
                step.OnCreated(new PlayerSession(store, player));
        }

        // If the commit fails, the next read finds the damage again.
        store.DamagedPlayers.Remove(player);
        return new { };
    }
}
