namespace Kestrane.Ombrix;

/// <summary>The calendar. It wants to be taken: neither a button nor the back key closes it.</summary>
public sealed class DailyRewardPopup : PopUp
{
    [SceneData] internal DailyWeekly dailyWeekly = null!;
    [SceneData] internal DailyMonthly dailyMonthly = null!;
    [SceneData] internal Button button = null!;

    /// <summary>Flies the check mark from the day to the bar of the month.</summary>
    [SceneData] internal UiMove vSign = null!;

    /// <summary>Seconds after the day's present, and after the step on the way through the month.</summary>
    [SceneData] internal float finishGivingWeekly, finishGivingMonthly;

    public readonly SceneEvent OnClick = new(), OnFinishGivingWeekly = new(), OnFinishGivingPrizes = new();

    private bool alreadyClicked;

    /// <summary>Everything was shown. The chain of popups goes on with it, not with the end of the popup.</summary>
    public event Action? OnFinishGivingPrizesAction;

    public override void Created()
    {
        base.Created();
        button.OnClick.Add(() => GivePrizes().Forget("Taking a present of the calendar"));
    }

    public void Render(DailyGiftData weekly, DailyGiftData monthly, bool isMonthlyGift, PrizeGranter prize)
    {
        alreadyClicked = false;
        button.IsInteractable = true;
        dailyWeekly.Render(weekly, prize);
        dailyMonthly.Render(monthly, isMonthlyGift);
    }

    public override void OnNavigation() { }

    public override void SubscribeDeactivatePopupEvent(Action action)
    {
        OnFinishGivingPrizesAction += action;

        // It may also be closed by force, with all that is open.
        base.SubscribeDeactivatePopupEvent(action);
    }

    public override void UnsubscribeDeactivatePopupEvent(Action action)
    {
        OnFinishGivingPrizesAction -= action;
        base.UnsubscribeDeactivatePopupEvent(action);
    }

    private async Task GivePrizes()
    {
        if (alreadyClicked)
            return;

        alreadyClicked = true;
        try
        {
            OnClick.Raise();
            if (await dailyWeekly.GivePrize() is { } day)
            {
                OnFinishGivingWeekly.Raise();
                await vSign.MoveToRoutine([(day.localVsign ?? day.Transform).Position], null, null);
            }
            await Clock.Delay(finishGivingWeekly, UntilDestroyed);
            await dailyMonthly.GivePrize();
            await Clock.Delay(finishGivingMonthly, UntilDestroyed);
        }
        finally
        {
            // Whatever failed on the way: the present is paid when the popup closes.
            OnFinishGivingPrizesAction.Raise();
            OnFinishGivingPrizes.Raise();
        }
    }
}
