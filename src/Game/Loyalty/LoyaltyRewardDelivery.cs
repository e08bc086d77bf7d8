using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Delivers the rewards that the player has bought with points, one after the other, like presents from reward links.</summary>
internal sealed class LoyaltyRewardDelivery(Client client, RewardLinkManager links, DeepLinkPopupQueue popupQueue, GameHost host)
{
    private Task delivery = Task.CompletedTask;

    /// <summary>Delivers all waiting rewards. If another link replaces one in the queue, the next call delivers it.</summary>
    public void Bring(CancellationToken until)
    {
        if (delivery.IsCompleted)
            (delivery = BringAll(until)).Forget("Bringing rewards of the loyalty program");
    }

    private async Task BringAll(CancellationToken until)
    {
        HashSet<string> brought = [];
        while (true)
        {
            // A new link would replace one that still waits in the queue.
            await host.Clock.WaitWhile(() => !popupQueue.IsIdle, until);

            if ((await client.GetLoyaltyRewards()).Find(token => !brought.Contains(token)) is not { } next)
                return;

            if (popupQueue.IsIdle)
            {
                brought.Add(next);
                links.Bring(next);
                popupQueue.Add(links);
            }
        }
    }
}
