using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Brings what the player has bought with her points to the board, one after the other, as links bring their presents.</summary>
internal sealed class LoyaltyRewardDelivery(Client client, RewardLinkManager links, DeepLinkPopupQueue popupQueue, GameHost host)
{
    private readonly HashSet<string> brought = [];
    private Task delivery = Task.CompletedTask;

    public void Bring(CancellationToken until)
    {
        if (delivery.IsCompleted)
            (delivery = BringAll(until)).Forget("Bringing rewards of the loyalty program");
    }

    private async Task BringAll(CancellationToken until)
    {
        while ((await client.GetLoyaltyRewards()).Find(token => !brought.Contains(token)) is { } next)
        {
            // It would take the place of a link that still waits.
            while (!popupQueue.IsIdle)
                await host.Clock.NextFrame(until);

            brought.Add(next);
            links.Bring(next);
            popupQueue.Add(links);
        }
    }
}
