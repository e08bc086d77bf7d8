namespace Kestrane.Tolvik;

/// <summary>What the server hears of the tutorials.</summary>
public sealed partial class Client
{
    /// <param name="amount">The player's coins.</param>
    /// <param name="inviteSenderId">Who has brought the player here; empty for nobody.</param>
    /// <param name="isSignedIn">With an account that opens the island elsewhere too.</param>
    public Task CompleteTutorial(long amount, string inviteSenderId, bool isSignedIn) => CallForText("CompleteTutorial", new
    {
        Amount = amount,
        isFB = isSignedIn,
        InviteSenderId = inviteSenderId,
        CatalogVersion = AppVersion,
        version = AppVersion,
        platform = DeviceInfoProvider.GetSystemName(),
    }, $" | amount: {amount}, version: {AppVersion}");

    public Task<TutorialScript?> GetValidatedTutorialConfig() => Call<TutorialScript>("GetValidatedTutorialConfig");

    public Task<ValidatedTutorialStatus?> GetValidatedTutorialStatus() => Call<ValidatedTutorialStatus>("GetValidatedTutorialStatus");

    public Task UpdateValidatedTutorialStatus(bool isActive) => CallForText("UpdateValidatedTutorialStatus", new { IsActive = isActive });
}

/// <param name="Index">The next step.</param>
public sealed record ValidatedTutorialStatus(bool IsActive, int Index);
