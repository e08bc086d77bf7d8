using Brumedo.Loyalty.Configuration;
using Jorn.Metronome;

namespace Brumedo.Loyalty.Extensions;

/// <summary>Returns the game's conditions with their reports and exceptions.</summary>
internal static class LoyaltyConfigurationExtensions
{
    public static ILoyaltyCondition<string> GetHandoffConfirmCondition(
        this LoyaltyConfiguration configuration, IMetronome metronome) =>
        configuration.HandoffConfirmation!.WithCommonDecorators(
            metronome, LoyaltyOperations.HandoffConfirmCheck, LoyaltyOperations.HandoffConfirmCheckErrorMessage);

    public static ILoyaltyCondition GetIdentityUpgradeCondition(
        this LoyaltyConfiguration configuration, IMetronome metronome) =>
        configuration.IdentityUpgrade!.WithCommonDecorators(
            metronome, LoyaltyOperations.IdentityUpgradeCheck, LoyaltyOperations.IdentityUpgradeCheckErrorMessage);
}
