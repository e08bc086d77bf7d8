using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Opens the program to players from a certain level on, and earlier to those who have bought something.</summary>
internal sealed class LoyaltyAvailabilityMonitor(Player player, LoyaltyModel model, LoyaltyFeatureFlagConfig config) : IDisposable
{
    private const string PURCHASES = "Purchases";

    public void Start()
    {
        player.OnLevelChanged.Add(LevelChanged);
        player.OnPurchaseStatisticUpdated += PurchaseMade;
        Check(LoyaltyAvailabilityChangeReason.None);
    }

    public void Dispose()
    {
        player.OnLevelChanged.Remove(LevelChanged);
        player.OnPurchaseStatisticUpdated -= PurchaseMade;
    }

    private void LevelChanged() => Check(LoyaltyAvailabilityChangeReason.LevelUp);
    private void PurchaseMade() => Check(LoyaltyAvailabilityChangeReason.Purchase);

    private void Check(LoyaltyAvailabilityChangeReason reason)
    {
        // Once the program is open, it stays open until the game ends.
        if (model is { IsAvailable: true, IsLocked: false })
            return;

        int level = player.GetLevel();
        model.IsAvailable = level >= config.ftueMinLevel;
        model.IsLocked = !model.IsAvailable || (level < config.ftueMaxLevel && player.statistics.GetValueOrDefault(PURCHASES) <= 0);
        model.TellAvailability(reason);
    }
}
