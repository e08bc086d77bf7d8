using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Links a Facebook or Apple account to the player's account, so that they can log in with it on other devices.</summary>
public sealed partial class Client
{
    private const int ALREADY_EXISTS = 6;

    /// <summary>The tokens of the present login, by which the server knows what has to go on after a new passphrase.</summary>
    public IReadOnlyList<string> SessionTokens => [.. new[] { session?.RefreshToken, Hosted.SessionTicket }.OfType<string>()];

    /// <summary>The name of the account that leads to this island; empty without one.</summary>
    public Task<string> GetAccountName() => AskForText("GetAccountName");

    /// <summary>Parts the device from an island with an account, so that the next login begins a new one.</summary>
    public Task LeaveDevice(string deviceId) => AskForText("LeaveDevice", new { Device = deviceId });

    /// <summary>Links Facebook on both sides, the hosted account first.</summary>
    public async Task LinkFacebook(string accessToken)
    {
        await LinkFacebookInternal(accessToken);
        await Report("Link_facebook_nakama_failed", () => netManager.Run(() => HandleNakamCalls(() => LinkOnServer(accessToken))));
    }

    /// <summary>Links Facebook on both sides or on neither. False when it belongs to another player, whose account doesn't change.</summary>
    public async Task<bool> TryLinkFacebook(string accessToken)
    {
        if (!await Report("Link_facebook_nakama_failed", () => netManager.Run(() => TryLinkFacebookNakama(accessToken))))
            return false;

        try
        {
            await LinkFacebookInternal(accessToken);
            return true;
        }
        catch (Exception)
        {
            await UnlinkFacebookNakama(accessToken);
            throw;
        }
    }

    public Task LinkApple(string identityToken) => Report("Link_apple_failed", () => RunHosted(async account =>
    {
        await account.LinkApple(identityToken);
        return true;
    }));

    private Task<bool> LinkFacebookInternal(string accessToken) => Report("Link_facebook_internal_failed", () => RunHosted(async account =>
    {
        await account.LinkFacebook(accessToken);
        return true;
    }));

    private async Task<bool> TryLinkFacebookNakama(string accessToken)
    {
        try
        {
            return await Outside(() => LinkOnServer(accessToken));
        }
        catch (ApiResponseException refusal)
        {
            if (refusal.GrpcStatusCode == ALREADY_EXISTS)
                return false;

            throw new TolvikException(
                $"Nakama Facebook link failed ({refusal.GrpcStatusCode}): {refusal.Message}", TolvikErrorCode.Other, refusal);
        }
    }

    private async Task UnlinkFacebookNakama(string accessToken)
    {
        try
        {
            await Outside(async () =>
            {
                await client.UnlinkFacebookAsync(session, accessToken);
                return true;
            });
        }
        catch (Exception failure)
        {
            // The caller gets the failure of the link, not that of the rollback.
            game.Report("Could not roll back the Nakama Facebook link", failure);
            SendEvent("Unlink_facebook_nakama_failed", failure.ToString(), failure.Message);
        }
    }

    private async Task<bool> LinkOnServer(string accessToken)
    {
        await client.LinkFacebookAsync(session, accessToken, true);
        return true;
    }
}
