namespace Kestrane.Server;

/// <summary>Remembers who has been shown the loyalty program.</summary>
internal sealed class Onboarding
{
    private const string COMPLETED = "loyalty_onboarding";

    [Procedure("GetLoyaltyOnboardingStatus")]
    public Dictionary<string, bool> GetStatus(PlayerSession player) => new() { ["onboarding_completed"] = player.Read<bool>(COMPLETED) };

    /// <summary>Games say it again each time that somebody looks into the program.</summary>
    [Procedure("CompleteLoyaltyOnboarding")]
    public void Complete(PlayerSession player)
    {
        if (!player.Read<bool>(COMPLETED))
            player.Write(COMPLETED, true);
    }
}
