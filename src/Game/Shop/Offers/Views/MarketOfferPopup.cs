namespace Kestrane.Ombrix;

/// <summary>An offer for the tokens of a market. It always shows how many the player has, and whether they suffice.</summary>
public sealed class MarketOfferPopup : CommercialPopup
{
    public readonly SceneEvent OnEnoughMESCurrency = new(), OnNotEnoughMESCurrency = new();

    public override async Task Render(
        Dictionary<string, object?> iapItem, Timer? timer, bool showTos = false, bool useEnergyTime = false, MenuTab? selectedTab = null)
    {
        await base.Render(new(iapItem) { ["show_counter"] = true }, timer, showTos, useEnergyTime);
        availability?.Hide();
        if (iapItem.GetValueOrDefault("virtual_currency") is not IReadOnlyDictionary<string, long> { Count: > 0 } price)
            return;

        (Conversion.GetCounterAmount(iapItem) >= price.First().Value ? OnEnoughMESCurrency : OnNotEnoughMESCurrency).Raise();
    }
}
