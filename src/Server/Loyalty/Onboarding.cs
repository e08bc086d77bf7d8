namespace Kestrane.Server;

/// <summary>Remembers which players have seen the introduction to the loyalty program.</summary>
internal sealed class Onboarding
{
    private const string COMPLETED = "loyalty_onboarding";

    [Procedure("GetLoyaltyOnboardingStatus")]
    public Dictionary<string, bool> GetStatus(PlayerSession player) => new() { ["onboarding_completed"] = player.Read<bool>(COMPLETED) };

    /// <summary>Games repeat the call each time the player opens the program.</summary>
    [Procedure("CompleteLoyaltyOnboarding")]
    public void Complete(PlayerSession player)
    {
        if (!player.Read<bool>(COMPLETED))
            player.Write(COMPLETED, true);
    }
}
