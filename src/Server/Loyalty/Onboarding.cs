namespace Kestrane.Server;

/// <summary>Stores which players have seen the introduction to the loyalty program.</summary>
internal sealed class Onboarding
{
    private const string COMPLETED = "loyalty_onboarding";

    [Procedure("GetLoyaltyOnboardingStatus")]
    public Dictionary<string, bool> GetStatus(PlayerSession player) => new() { ["onboarding_completed"] = player.Read<bool>(COMPLETED) };

    /// <summary>Stores that the player has seen the introduction. The game repeats the call each time the player opens the program.</summary>
    [Procedure("CompleteLoyaltyOnboarding")]
    public void Complete(PlayerSession player)
    {
        if (!player.Read<bool>(COMPLETED))
            player.Write(COMPLETED, true);
    }
}
