using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The entry popup of an event with a bar. It shows the way to the next prize, the sources of points, and the remaining time.</summary>
public class GaePopup : PopUp
{
    [SceneData] internal Label title = null!;

    /// <summary>The sky behind the event's picture.</summary>
    [SceneData] internal Image page = null!;

    /// <summary>Says what the player does in the event.</summary>
    [SceneData] internal Label goal = null!;

    /// <summary>Says what brings the event's tools; null where none are needed, or another sentence is more important.</summary>
    [SceneData] internal Label? source;

    /// <summary>Null for events without a bar.</summary>
    [SceneData] internal GaeBar? gaeBar;
    [SceneData] internal EntryPopupGrandPrizePanel? grandPrizePanel;
    [SceneData] internal GaeRewardsTable? gaeRewardsTable;

    /// <summary>The goal of the current mission.</summary>
    [SceneData] internal Label? amountText;
    [SceneData] internal Button play = null!;

    /// <summary>Leads to the list of what brings points, where that is a popup of its own.</summary>
    [SceneData] internal Button? info;
    [SceneData] internal Timer? popupTimer;
    [SceneData] internal ProgressCounterPanel? progressCounterPanel;

    /// <summary>Raised when the player has closed the popup, and when they go on to the event.</summary>
    public readonly SceneEvent OnExitPopup = new(), OnPlayPopup = new();

    private IReadOnlyList<Dictionary<string, object?>>? dynamicImages;

    public GaeBar GaeBar => gaeBar!;

    public override void Created()
    {
        base.Created();
        close?.OnClick.Add(OnExitPopup.Raise);
        play.OnClick.Add(Close);
        play.OnClick.Add(OnPlayPopup.Raise);
    }

    /// <summary>Shows the event's own title. The server may leave it empty.</summary>
    public void Name(string eventTitle)
    {
        if (eventTitle.Length > 0)
            title.Text = eventTitle;
    }

    /// <param name="amount">Points in the current mission.</param>
    /// <param name="timer">The popup closes when this ends.</param>
    public async Task Render(int amount, Timer? timer, EntryPopupViewModel popupData)
    {
        timer?.OnTick -= UpdateTime;
        timer?.OnTimerFinish.Remove(Close);

        IReadOnlyDictionary<string, object?> gaeData = popupData.gaeData;
        dynamicImages = gaeData["dynamicImages"] as IReadOnlyList<Dictionary<string, object?>>;
        Task drawing = Task.WhenAll(
            RenderPossibleRewards(popupData), RenderProgressBar(popupData, amount), RenderGrandPrizePanel(popupData),
            Render(dynamicImages?.ToList(), titleText: null, buttonText: null, timer: null));

        HideCloseButton(popupData.hideCloseButton);
        UpdateConsecutiveProgress(popupData.consecutiveEventViewData);
        if (amountText.Exists() && gaeData.GetValueOrDefault("currentMission") is IReadOnlyDictionary<string, object?> mission)
            amountText.Text = Conversion.FormatNumber(Convert.ToDouble(mission["goal"], CultureInfo.InvariantCulture));

        if (timer is { active: true })
        {
            timer.OnTick += UpdateTime;
            timer.OnTimerFinish.Add(Close);
            popupTimer?.StartTimer(timer);
        }

        await drawing;
    }

    public Task RenderPossibleRewards(EntryPopupViewModel popupData) =>
        gaeRewardsTable.Exists() && popupData.gaeData.GetValueOrDefault("possibleRewards") is IReadOnlyList<Dictionary<string, object?>> rows
            ? gaeRewardsTable.Render(rows, dynamicImages ?? [])
            : Task.CompletedTask;

    public Task RenderProgressBar(EntryPopupViewModel popupData, int amount)
    {
        if (!gaeBar.Exists())
            return Task.CompletedTask;

        bool isShown = popupData.showProgressBar != false;
        gaeBar.SceneObject.SetActive(isShown);
        return isShown
            ? gaeBar.Render(popupData.gaeData, amount, timer: null, isReloaded: false, isWithDelay: false, isLock: false)
            : Task.CompletedTask;
    }

    public Task RenderGrandPrizePanel(EntryPopupViewModel popupData)
    {
        if (!grandPrizePanel.Exists())
            return Task.CompletedTask;

        grandPrizePanel.SetActive(popupData.grandPrizes != null);
        ConsecutiveEventViewData chain = popupData.consecutiveEventViewData;
        return popupData.grandPrizes == null ? Task.CompletedTask : grandPrizePanel.Render(
            popupData.grandPrizes, chain is { IsConsecutive: true, ShowGrandPrizeCounter: true }, chain.IsConsecutive ? chain.ChainIndex : 0);
    }

    public void UpdateConsecutiveProgress(ConsecutiveEventViewData eventData)
    {
        if (!progressCounterPanel.Exists())
            return;

        bool isShown = eventData is { IsConsecutive: true, ShowProgressCounter: true };
        progressCounterPanel.SetActive(isShown);
        if (isShown)
            progressCounterPanel.Render(eventData.ChainIndex, eventData.ChainTotal);
    }

    public void UpdateTime(string time)
    {
        if (timeText.Exists())
            timeText.Text = time;
    }
}
