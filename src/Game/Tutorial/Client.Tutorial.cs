namespace Kestrane.Tolvik;

/// <summary>The calls of the tutorials.</summary>
public sealed partial class Client
{
    /// <param name="amount">The player's coins.</param>
    /// <param name="gems">The player's gems.</param>
    /// <param name="inviteSenderId">The id of the player who sent the invitation; empty if there was none.</param>
    /// <param name="isSignedIn">Whether the player has an account with which they can play on other devices.</param>
    public Task CompleteTutorial(long amount, long gems, string inviteSenderId, bool isSignedIn) => CallForText("CompleteTutorial", new
    {
        Amount = amount,
        Gems = gems,
        isFB = isSignedIn,
        InviteSenderId = inviteSenderId,
        CatalogVersion = AppVersion,
        version = AppVersion,
        platform = DeviceInfoProvider.GetSystemName(),
    }, $" | amount: {amount}, version: {AppVersion}");

    public Task<TutorialScript?> GetValidatedTutorialConfig() => Ask<TutorialScript>("GetValidatedTutorialConfig");

    public Task<ValidatedTutorialStatus?> GetValidatedTutorialStatus() => Ask<ValidatedTutorialStatus>("GetValidatedTutorialStatus");

    public Task UpdateValidatedTutorialStatus(bool isActive) =>
        CallForText("UpdateValidatedTutorialStatus", new { IsActive = isActive }, kind: CallKind.Choice);
}

/// <param name="Index">The next step.</param>
public sealed record ValidatedTutorialStatus(bool IsActive, int Index);
