/*
 * Answers two conditions of the loyalty library: one passes the handoff data to the game's server
 * and accepts only the status "ok", the other agrees at once without asking.
 */
using Brumedo.Loyalty;
using Brumedo.Loyalty.Configuration;
using Jorn.Threading;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Has the game's server confirm the player's identity to the loyalty program.</summary>
internal sealed class LoyaltyHandoffConfirmation(Client client, IUiThreadDispatcher gameThread, GameHost host) : ILoyaltyCondition<string>
{
    public async Task<bool> EnsureAsync(string data, CancellationToken cancellation)
    {
        // The caller may be on another thread. The server call and the note to the host come after
        // this switch, on the game's thread.
        await gameThread.SwitchToUiThread();
        try
        {
            LoyaltyHandoffResponse reply = await client.LoginToLoyalty(data);
            if (reply.status == LoyaltyHandoffResponse.Status.ok)
                return true;

            // A refusal by the server returns false, while a failed call throws below, so the
            // caller can tell the two apart. Both are reported under the same event name.
            LoyaltyTelemetryHandler.SendErrorEvent(
                LoyaltyTelemetryHandler.HANDOFF_CONFIRM_ERROR, LoyaltyOperations.HandoffConfirmCheck, $"Handoff status: {reply.status}");
            return false;
        }
        catch (Exception failure)
        {
            LoyaltyTelemetryHandler.SendErrorEvent(LoyaltyTelemetryHandler.HANDOFF_CONFIRM_ERROR, failure);
            host.Note($"The login to the loyalty program couldn't be confirmed: {failure.Message}");
            throw;
        }
    }
}

/// <summary>Always succeeds, because the game has no guests in the program's sense.</summary>
internal sealed class LoyaltyIdentityUpgrade : ILoyaltyCondition
{
    public Task<bool> EnsureAsync(CancellationToken cancellation) => Task.FromResult(true);
}
