namespace Kestrane.Tolvik;

/// <summary>Steps that come back with time.</summary>
public sealed partial class Player
{
    /// <summary>Seconds since energy last came back, by the server's clock.</summary>
    public Task<int> GetTimerAsync() => client.GetEnergyTimer(GetPlayFabId(), Catalog.VERSION);

    /// <summary>Credits the steps here and asks the server to do the same. In the tutorial they count only here.</summary>
    public async Task GiveRegenereatedEneregy(long amount)
    {
        GiveSteps(amount);

        if (!IsInTutorial)
            await client.GrantRegeneratedEneregy(amount, GetPlayFabId(), Catalog.VERSION);
    }
}
