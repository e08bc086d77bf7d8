namespace Kestrane.Ombrix;

/// <summary>The calendar. Only taking the present closes it: it has no close button, and ignores the back key.</summary>
public sealed class DailyRewardPopup : PopUp
{
    [SceneData] internal DailyWeekly dailyWeekly = null!;
    [SceneData] internal DailyMonthly dailyMonthly = null!;
    [SceneData] internal Button button = null!;

    /// <summary>Flies the check mark from the day to the bar of the month.</summary>
    [SceneData] internal UiMove vSign = null!;

    /// <summary>Seconds to wait after the day's present, and after the step on the way through the month.</summary>
    [SceneData] internal float finishGivingWeekly, finishGivingMonthly;

    public readonly SceneEvent OnClick = new(), OnFinishGivingWeekly = new(), OnFinishGivingPrizes = new(), OnReturn = new();

    private bool alreadyClicked;

    /// <summary>Raised when everything was shown. The chain of popups goes on then, and not only when this popup has closed.</summary>
    public event Action? OnFinishGivingPrizesAction;

    /// <summary>Whether the player was away for days, and is welcomed.</summary>
    public bool IsReturn { get; private set; }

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

    /// <summary>Welcomes a player who was away for days. Has to come before <see cref="Render"/>.</summary>
    public void Welcome()
    {
        IsReturn = true;
        OnReturn.Raise();
    }

    public override void OnNavigation() { }

    public override void SubscribeDeactivatePopupEvent(Action action)
    {
        OnFinishGivingPrizesAction += action;

        // The popup may also be closed together with all others.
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
            // Raised after a failure too, as the present is paid when the popup closes.
            OnFinishGivingPrizesAction.Raise();
            OnFinishGivingPrizes.Raise();
        }
    }
}
