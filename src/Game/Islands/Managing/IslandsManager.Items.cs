using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Buying, repairing and speeding up single buildings, and the calls that tell the server.</summary>
public sealed partial class IslandsManager
{
    private const float SECONDS_TO_NEXT_TRY = 3f, LONGEST_PAUSE = 60f;
    private const string CONFIRMATION_POPUP_ID = "confirmationItemPopUp", FINISH_QUESTION = "Finish it now?";

    /// <summary>Calls that the server hasn't answered yet.</summary>
    private readonly List<Task> calls = [];

    /// <summary>Whether a call has failed, so that the island has to be read from the server again.</summary>
    private bool isOutOfStep;
    private Task catchingUp = Task.CompletedTask;

    /// <summary>Seconds before a finished building is reported again, when the server says that it isn't finished yet.</summary>
    private float completionPause;

    /// <summary>Raised when the player pays for a repair with coins although a postcard was offered for it.</summary>
    internal event Action? OnPromotionPassedOver;

    internal bool IsOutOfStep => isOutOfStep;

    /// <summary>Completes when all calls are answered and their results are applied.</summary>
    internal async Task WaitForCalls()
    {
        while (calls.Count > 0 || isOutOfStep)
        {
            await Task.WhenAll(calls).WhenOver();
            await catchingUp;
            await host.Clock.NextFrame();
        }
    }

    /// <summary>Completes when the server has accepted every finished building, retries included.</summary>
    private async Task WaitForReports()
    {
        await WaitForCalls();
        while (Page.currentIsland is { AllItemsReady: true } && Island.PlayerIslandItems.Any(building => !building.Completed))
        {
            await host.Clock.NextFrame();
            await WaitForCalls();
        }
    }

    /// <summary>Buys several buildings in one call, after all other calls have ended.</summary>
    internal async Task<Tolvik.IslandBulkBuildResult> BuyTogether(Func<Task<Tolvik.IslandBulkBuildResult>> buy)
    {
        await WaitForCalls();
        Task<Tolvik.IslandBulkBuildResult> call = buy();
        calls.Add(call);
        try
        {
            return await call;
        }
        finally
        {
            calls.Remove(call);
        }
    }

    /// <summary>Reads the island from the server again, and retries until that succeeds.</summary>
    internal Task ReadAgain()
    {
        isOutOfStep = true;
        return catchingUp.IsCompleted ? catchingUp = CatchUp() : catchingUp;
    }

    private async Task RefreshIslandState()
    {
        await Task.WhenAll(Island.RefreshPlayerItems(), player.LoadVirtualCurrencies());
        router.ShowBalances(player);
        Page.RefreshItems(GetPlayerIslandItemList());
        UpdateCoinsStatus();
    }

    private void Buy(Ombrix.IslandItem view)
    {
        Tolvik.IslandItem item = Island.FindItem(view.Id)!;
        long price = Island.GetPrice(item);
        if (isOutOfStep || Island.FindPlayerItem(item.Id) != null || price > player.GetCoins())
            return;

        NotifyItemBuy.Raise(item.Id);
        SendEvent("build_clicked", item.Id);
        router.topPanel.coins.DecreaseValue(price, 1);
        Follow(ReportFault(item.Id, Island.PurchaseIslandItem(item, player.IsInTutorial)),
            () => Page.CancelBuild(item.Id), () => Fly(item.Rewards, view));
        SendEvent("Item_build_reward_granted", item.Id, isAllButton: false);
        playerActionObserver.DispatchAction(new PlayerActionData(PlayerActionType.BUILD, 1));
    }

    private void Repair(Ombrix.IslandItem view)
    {
        Tolvik.IslandItem item = Island.FindItem(view.Id)!;
        long price = Island.GetRepairPrice(item);
        if (isOutOfStep || Island.FindPlayerItem(item.Id) is not { Broken: true } broken || price > player.GetCoins())
            return;

        SendEvent("repair_item_clicked", item.Id);
        if (view.isPromotionFixable)
            OnPromotionPassedOver.Raise();
        router.topPanel.coins.DecreaseValue(price, 1);
        Follow(Island.RepairIslandItem(item, broken), () => Page.CancelRepair(item.Id), () => Fly(item.RepairPrize, view));
        SendEvent("Item_fix_reward_granted", item.Id, isAllButton: false);
    }

    /// <param name="pay">Lets the player pay. Its result is true if they did.</param>
    internal async Task RepairWithPromotion(Ombrix.IslandItem view, Func<Task<bool>> pay)
    {
        SendEvent("repair_item_with_promotion_clicked", view.Id);
        if (!await pay())
            return;

        // A pending call may still change the building.
        await WaitForCalls();
        if (Island.FindPlayerItem(view.Id) is not { Broken: true } broken)
            return;

        Tolvik.IslandItem item = Island.FindItem(view.Id)!;
        Follow(Island.RepairItemWithPromotion(item, broken), () => Page.CancelRepair(item.Id), () => Fly(item.RepairPrize, view));
        Page.RepairAfterPromotion(view);
        SendEvent("Item_fix_reward_granted", item.Id, isAllButton: false);
    }

    /// <summary>Speeds the building up for a while.</summary>
    /// <param name="watch">Shows the postcard. Its result is true if the player has watched it to the end.</param>
    internal async Task Boost(Ombrix.IslandItem view, Func<Task<bool>> watch)
    {
        SendEvent("boost_clicked", view.Id);
        double start = host.Clock.RealTime;
        bool isRewarded = await watch();
        SendEvent("boost_ad_ended", view.Id, extraProperties: new()
        {
            ["ad_time"] = Text((float)(host.Clock.RealTime - start)),
            ["isAdRewarded"] = isRewarded.ToString()
        });

        // The building may have been finished while the player was watching.
        if (isRewarded && Island.FindPlayerItem(view.Id) is { Building: true, InBoost: false } building)
            Follow(Island.StartBoost(building), view.Refresh, () => Task.CompletedTask);
    }

    /// <summary>Asks the player before gems are spent. The price keeps falling while the popup is open.</summary>
    private async Task AskToFinish(Ombrix.IslandItem view)
    {
        SendEvent("finish_now_clicked", view.Id);
        if (await router.popUps.FindAsync(CONFIRMATION_POPUP_ID) is not ConfirmationItemPopUp question
            || Island.FindPlayerItem(view.Id) is not { Building: true } building)
            return;

        bool isConfirmed = false;
        await question.Render(
            GetFinishPrice(building), player.IsInTutorial, FINISH_QUESTION, [new() { ["id"] = "building", ["imageSprite"] = view.picture }]);
        question.WhileOpen(view.OnTimeTick, (_, _) =>
                question.Render(FINISH_QUESTION, Conversion.FormatNumber(GetFinishPrice(building)), enablePrizeIcon: true))
            .WhileOpen(view.OnReady, _ => question.Close())
            .WhileOpen(question.OnConfirmed, () =>
            {
                isConfirmed = true;
                question.Close();
            });
        await router.popUps.OpenAndBlockUntilDeactivated(question);
        if (isConfirmed)
            FinishNow(view);
        else
            SendEvent("finish_now_closed", view.Id);
    }

    private void FinishNow(Ombrix.IslandItem view)
    {
        if (isOutOfStep || Island.FindPlayerItem(view.Id) is not { Building: true } building || GetFinishPrice(building) > player.GetGems())
            return;

        SendEvent("finish_now_confirmed", view.Id);
        router.topPanel.gems.DecreaseValue(GetFinishPrice(building), 1);
        lastFinished = building.Id;
        Follow(FinishNow(building), () => Page.CancelBuild(view.Id), () => Task.CompletedTask);
        view.Refresh();
    }

    private async Task FinishNow(Tolvik.PlayerIslandItem building)
    {
        if (!await Island.FinishNowIslandItem(building, player.IsInTutorial))
            isOutOfStep = true;
    }

    private long GetFinishPrice(Tolvik.PlayerIslandItem building) =>
        player.IsInTutorial ? building.finishNowMinutePrice : building.FinishNowPrice[Currencies.GEMS];

    /// <summary>A refusal by the server is a normal answer and isn't reported as a fault.</summary>
    private async Task ReportFault(string itemId, Task purchase)
    {
        try
        {
            await purchase;
        }
        catch (Exception failure) when (failure is not (OperationCanceledException or TolvikException { error: TolvikErrorCode.InsufficientFunds }))
        {
            SendEvent("PurchaseStoreItem_Exception_failed", itemId, extraProperties: new()
            {
                ["error"] = failure.ToString(),
                ["error_message"] = failure.Message,
                ["error_stackTrace"] = failure.StackTrace ?? ""
            });
            throw;
        }
    }

    private void FinishBuilding(Ombrix.IslandItem view)
    {
        if (Island.FindPlayerItem(view.Id) is not { Completed: false } building)
            return;

        lastFinished = building.Id;
        FinishAfterPause(building).Forget("Reporting a finished building");
    }

    private async Task FinishAfterPause(Tolvik.PlayerIslandItem building)
    {
        await host.Clock.Delay(completionPause, Page.UntilDestroyed);

        // Another call may have succeeded meanwhile, or the player may have left the island.
        if (Island.FindPlayerItem(building.Id) is not { Completed: false } current)
            return;

        Follow(
            Island.Complete(current, player.IsInTutorial),
            () => completionPause = Math.Clamp(completionPause * 2f, SECONDS_TO_NEXT_TRY, LONGEST_PAUSE),
            () =>
            {
                completionPause = 0f;
                return Task.CompletedTask;
            });
    }

    /// <param name="cancel">Undoes what the page shows already, after a refusal.</param>
    /// <param name="reward">Shows the reward, after the server has accepted.</param>
    private void Follow(Task call, Action cancel, Func<Task> reward) =>
        FollowToItsEnd(call, cancel, reward).Forget("Telling the server of a change to a building");

    private async Task FollowToItsEnd(Task call, Action cancel, Func<Task> reward)
    {
        calls.Add(call);
        try
        {
            await call;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("An action on the island has failed", failure);

            // Other actions on the same building fail with its purchase, and need no words of their own.
            if (!isOutOfStep && failure is TolvikException { error: TolvikErrorCode.Withdrawn })
                router.popUps.Open(IslandBuildAllHandler.ERROR_POPUP_ID).Forget("Telling that an action on the island has failed");
            isOutOfStep = true;
            cancel();
        }
        finally
        {
            calls.Remove(call);
        }

        // The island is read again only after all calls have ended. Until then, the server's bank includes some of them and lacks others.
        if (!isOutOfStep)
            await reward();
        else if (calls.Count == 0)
            await ReadAgain();
    }

    private async Task CatchUp()
    {
        while (isOutOfStep)
        {
            try
            {
                await RefreshIslandState();
                isOutOfStep = false;
            }
            catch (TolvikException failure) when (failure.error == TolvikErrorCode.AuthTokenInvalid)
            {
                // The player goes on on another device. Here, the game starts anew.
                return;
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                host.Report("The island can't be read again yet", failure);
                await host.Clock.Delay(SECONDS_TO_NEXT_TRY, Page.UntilDestroyed);
            }
        }
    }
}
