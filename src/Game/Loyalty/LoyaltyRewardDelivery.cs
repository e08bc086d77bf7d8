using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Delivers the rewards that the player has bought with points, one after the other, like presents from reward links.</summary>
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
            // A new link would replace one that still waits in the queue.
            while (!popupQueue.IsIdle)
                await host.Clock.NextFrame(until);

            brought.Add(next);
            links.Bring(next);
            popupQueue.Add(links);
        }
    }
}
