namespace Kestrane.Tolvik;

/// <summary>Steps that come back with time.</summary>
public sealed partial class Player
{
    /// <summary>Seconds since energy last came back, by the server's clock.</summary>
    public Task<int> GetTimerAsync() => client.GetEnergyTimer(GetPlayFabId(), Catalog.VERSION);

    /// <summary>
    /// Credits the steps here and asks the server to do the same. In the tutorial they count only here. False when the bank may have
    /// other steps than the server: that has given fewer, or the bank was read meanwhile.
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
