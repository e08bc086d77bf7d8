using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The way to the board and back. The grand prize is opened on the main board.</summary>
public abstract partial class FortuneChaseEventsManager
{
    private const string GIFT_POPUP_ID = "dailyGiftPopup";

    private PrizeBank grandPrizes = new();
    private Dictionary<string, long> bankWhenPaid = [];

    public bool HasRewardsToGrant => grandPrizes.Items.Count > 0;

    /// <summary>Shows the grand prize in its box, and grants it when the popup closes. The next popup waits until then.</summary>
    public async Task<PopUp?> RenderPrizePopup()
    {
        if (await Frame.Router.popUps.FindAsync(GIFT_POPUP_ID) is not GiftPopup popup)
            return null;

        await popup.Render(
            PrizeManager.CreatePrizesDictionary(grandPrizes, Player.GetLevel(), setValue: true, includeGiftPrizes: true),
            GiftPopup.GiftEnum.FourthGift);
        return Frame.Router.popUps.HoldOnceClosed(popup, Grant, $"Giving the grand prize of {LiveopsID}");
    }

    /// <summary>Keeps the grand prize for the way back, when the last treasure is found.</summary>
    /// <param name="bank">The balances at the moment when the server paid the prize.</param>
    internal void Keep(CatalogItem grandPrize, string? multipliersId, Dictionary<string, long> bank)
    {
        Event!.Complete();
        bankWhenPaid = bank;
        grandPrizes.Add(grandPrize, multipliersId, 1);
    }

    private Task Visit(IDisposable hold) => IsInScene ? Task.CompletedTask : Stay(async () =>
    {
        await games[Event!.GameType].Visit();
        RenderBadge();
        await FollowVisit(hold);
    });

    private async Task FollowVisit(IDisposable hold)
    {
        if (Event is not { } run)
            return;

        EventType moment = !run.IsCompleted ? terms.Back : run.IsLastPhase() ? terms.Completed : EventType.EventPhaseCompleted;
        if (moment == EventType.EventPhaseCompleted)
            await CompletePhase();
        else
            Tell(new Moment(moment, EventId: LiveopsID));

        hold.Dispose();
        if (!HasRewardsToGrant)
            return;

        // The popup grants the prize. If it has failed, the prize is granted here.
        await Frame.Router.popUps.WaitForChain(moment);
        await Grant();
    }

    /// <summary>Grants the grand prize. It is forgotten first, so that a failure can't lead to a second grant.</summary>
    private async Task Grant()
    {
        if (!HasRewardsToGrant)
            return;

        (PrizeBank granted, grandPrizes) = (grandPrizes, new PrizeBank());
        try
        {
            await Frame.Prizes.GrantPrizes(granted, RewardGainSource.FortuneChase, source: "fortunechase");
        }
        finally
        {
            await Frame.Prizes.CheckBank(bankWhenPaid);
        }
    }
}
