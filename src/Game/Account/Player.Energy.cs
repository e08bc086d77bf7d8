namespace Kestrane.Tolvik;

/// <summary>The player's regenerated steps.</summary>
public sealed partial class Player
{
    /// <summary>Seconds since steps were last given, by the server's clock.</summary>
    public Task<int> GetTimerAsync() => client.GetEnergyTimer(GetPlayFabId(), Catalog.VERSION);

    /// <summary>
    /// Adds steps here and on the server; in the tutorial, only here. False when the bank may differ from the server's, because the server has given
    /// fewer steps or the bank was read during the call.
    /// </summary>
    public async Task<bool> GiveRegenereatedEneregy(long amount)
    {
        GiveSteps(amount);
        if (IsInTutorial)
            return true;

        Dictionary<string, long> bank = virtualCurrency;
        long given = await client.GrantRegeneratedEneregy(amount, GetPlayFabId(), Catalog.VERSION);
        return given == amount && virtualCurrency == bank;
    }
}
