using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Claims a mission: the server pays, the prize is granted, and the points fill the bar, which may bring another prize.</summary>
public sealed partial class DailyMissionsManager
{
    /// <summary>Claims a mission. The controls are unlocked afterwards, even when the claim fails.</summary>
    private async Task Claim(DailyMissionPopup popup, MissionDataViewModel data)
    {
        if (dailyMissionGaeManager.IsClaiming || dailyMissionLiveopsManager.FindMissionByData(data) is not { IsClaimed: false } mission)
        {
            popup.SetPopupInteractable();
            return;
        }

        // The popup may close for a while to make room for a prize. The player must not begin a turn then.
        dailyMissionGaeManager.IsClaiming = true;
        frame.UiEvents.AddBlocker(this);
        Dictionary<string, long> bankWhenPaid = frame.Player.virtualCurrency;
        try
        {
            await frame.Router.popUps.WithLoader(() => dailyMissionLiveopsManager.OnMissionClaimed(mission), GRACE_SECONDS);
            await GivePrize(popup, mission);
            await GivePoints(popup, mission);
            await frame.Prizes.CheckBank(bankWhenPaid);
            await popup.AllPrizesGainsEnded(SecondsRemaining);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Report($"Claiming {data.Id}", failure);
            await TakeOver(popup);
        }
        finally
        {
            if (frame.Router.Exists() && dailyMissionLiveopsManager.IsConfigFetched)
            {
                // After a failure the player hasn't seen the next missions yet, but they already count.
                if (!Day.GetCurrentStageMissions().Any(other => !other.IsClaimed))
                    dailyMissionLiveopsManager.OnNewStageStarted();
                popup.SetPopupInteractable();
            }

            frame.UiEvents.RemoveBlocker(this);
            dailyMissionGaeManager.IsClaiming = false;
        }
    }

    /// <summary>Reloads missions and balances after a failed claim. If the server hasn't paid, the mission can be claimed again.</summary>
    private async Task TakeOver(DailyMissionPopup popup)
    {
        if (popup.SceneObject.IsActiveInScene)
            frame.Router.popUps.Close(popup);
        await dailyMissionGaeManager.Renew();
        await dailyMissionLiveopsManager.Renew();
        await frame.Router.TakeOverBalances(frame.Player);
    }

    private async Task GivePrize(DailyMissionPopup popup, DailyMission mission)
    {
        analyticsHandler.SendMissionEvent(ANALYTICS_DAILY_MISSIONS_REWARD_CLAIMED, mission);
        CatalogItem prize = dailyMissionLiveopsManager.GetMissionPrizeById(mission);

        // Cards and games open popups of their own, so this one closes for a while.
        bool makesRoom = prize.IsContainingClosingItem();
        if (makesRoom)
            frame.Router.popUps.Close(popup);
        await frame.Prizes.GrantPrizes(
            prize, Day.VcMultipliersId, RewardGainSource.DailyMissions, source: SOURCE, sourceId: SOURCE, origin: popup.ClaimedMissionRow?.Transform);
        popup.SetNewMissionsData(CreateRewardViewModels());
        if (makesRoom)
            await Reopen(popup);
        popup.OnFirstRewardGranted();
    }

    private async Task GivePoints(DailyMissionPopup popup, DailyMission mission)
    {
        int points = mission.DailyMissionsGaePoints;
        if (points < 1)
            return;

        GaeBarHandler bar = gaeBarHandler!;
        bool makesRoom = false;
        bar.OnGaePrizeGrantStart += MakeRoom;
        bar.PointsOrigin = popup.ClaimedMissionRow?.Transform;
        analyticsHandler.OnDailyMissionScoreAdded(ANALYTICS_PROGRESS_BAR_POINTS_COLLECTED, points);
        try
        {
            await bar.GrantGae(renewBar: true, points, skipInvalidPrizes: true);
        }
        finally
        {
            bar.OnGaePrizeGrantStart -= MakeRoom;
            if (makesRoom && frame.Router.Exists())
                await Reopen(popup);
        }

        // The popup with the bar's prize waits in the queue until the missions' popup has closed.
        void MakeRoom(IReadOnlyDictionary<string, long> prizes, Mission current, int before, int score)
        {
            makesRoom = true;
            CloseAfterLook(popup).Forget("Making room for a prize");
        }
    }

    private async Task CloseAfterLook(DailyMissionPopup popup)
    {
        await frame.Clock.Delay(popup.BeforeProgressBarGrantingDelay, popup.UntilDestroyed);
        frame.Router.popUps.Close(popup);
    }

    private Task Reopen(DailyMissionPopup popup)
    {
        Listen(popup);
        return frame.Router.popUps.Open(popup);
    }
}
