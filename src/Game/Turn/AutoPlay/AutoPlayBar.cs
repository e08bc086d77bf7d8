namespace Kestrane.Ombrix;

/// <summary>
/// A bar that perfect bridges fill. When it is full, the player can switch auto-play on and off, until its time has run out and it is empty
/// again.
/// </summary>
public sealed class AutoPlayBar : Interactable
{
    private const string HAS_SEEN_HAND = "HasSeenAutoPlayHand";
    private const float FILL_SECONDS = 0.4f;

    [SceneData] internal Image fill = null!;
    [SceneData] internal Rect lineContainer = null!;
    [SceneData] internal ILayout<Image> line = null!;
    [SceneData] internal Timer timer = null!;
    [SceneData] internal Counter amountCounter = null!;

    /// <summary>In seconds.</summary>
    [SceneData] internal float timerStopsInGamedelay = 0.3f;

    /// <summary>Raised when the bar is filling up, and when it is full and can be used.</summary>
    public readonly SceneEvent OnBarMode = new(), OnAvailableMode = new();
    public readonly SceneEvent OnActivateClick = new(), OnDeactivateClick = new(), OnNotActiveClick = new();

    /// <summary>Raised when the bar has become full, and when its time has run out.</summary>
    public readonly SceneEvent OnReady = new(), OnTimerStops = new();

    /// <summary>Raised when the player can see that the time has run out.</summary>
    public readonly SceneEvent OnTimerStopsInGame = new();

    /// <summary>Raised when the player switches auto-play on (true) or off.</summary>
    public readonly SceneEvent<bool> OnWanted = new();

    /// <summary>Raised when the hint where to tap starts.</summary>
    public readonly SceneEvent OnTutorial = new();

    private readonly List<Image> lines = [];
    private int barSize, time;
    private bool isInteractable = true, isWanted;

    /// <summary>Auto-play is on.</summary>
    public bool IsActive { get; private set; }

    private bool IsFull => amountCounter.Value >= barSize;

    public override void Created()
    {
        base.Created();
        OnClick.Add(Click);
        timer.OnTimerFinish.Add(TimerStops);
    }

    /// <param name="time">The seconds for which a full bar can be used.</param>
    /// <param name="remainingTimeInSeconds">The seconds that are left; 0 for a bar that has just become full.</param>
    public void Render(int score, int barSize, int time, int remainingTimeInSeconds)
    {
        this.Show();
        (this.barSize, this.time) = (barSize, time);
        IsActive = isWanted = false;
        amountCounter.SetValue(score, barSize);
        fill.FillAmount = Math.Clamp((float)score / barSize, 0f, 1f);
        PlaceLines();

        if (IsFull)
            BecomeAvailable(remainingTimeInSeconds);
        else
            OnBarMode.Raise();
    }

    /// <summary>Adds a point, which flies from the board to the bar. Completes when it has arrived.</summary>
    public async Task Increase(Component from, int score)
    {
        await from.MiddleJoy("rocket", 1, amountCounter);

        // The bar may have been rendered again meanwhile, with this point included.
        amountCounter.SetValue(score, barSize);
        float start = fill.FillAmount, end = Math.Min((float)score / barSize, 1f);
        _ = this.Animate(FILL_SECONDS, t => fill.FillAmount = float.Lerp(start, end, t));
        if (IsFull)
            BecomeAvailable(remainingTimeInSeconds: 0);
    }

    /// <summary>Tells that the time has run out, a moment after the bar has emptied.</summary>
    public async Task TimerStopsAndInGame()
    {
        await Clock.Delay(timerStopsInGamedelay, UntilDestroyed);
        OnTimerStopsInGame.Raise();
    }

    public void Deactivate()
    {
        IsActive = false;
        OnDeactivateClick.Raise();
    }

    /// <summary>Shows the hint where to tap, once on each device.</summary>
    public void ShowTutorial()
    {
        if (Host.Preferences.GetInt(HAS_SEEN_HAND) != 0)
            return;

        Host.Preferences.SetInt(HAS_SEEN_HAND, 1);
        Host.Preferences.Save();
        OnTutorial.Raise();
    }

    /// <summary>The seconds for which the full bar can still be used.</summary>
    public float GetTime() => timer.GetTimer();

    public void HideBar()
    {
        timer.StopTimer(hideTimer: true);
        this.Hide();
    }

    /// <summary>Auto-play can be switched off at any time. A tap to switch it on takes effect once the bar is interactable again.</summary>
    public override void SetInteractable(bool isInteractable)
    {
        this.isInteractable = isInteractable;
        if (isInteractable && isWanted)
            Click();
    }

    private void BecomeAvailable(int remainingTimeInSeconds)
    {
        OnAvailableMode.Raise();
        if (remainingTimeInSeconds < 1)
            OnReady.Raise();

        timer.StartTimer(remainingTimeInSeconds < 1 ? time : remainingTimeInSeconds);
    }

    private void Click()
    {
        if (!IsFull)
        {
            OnNotActiveClick.Raise();
            return;
        }

        if (!IsActive && !isInteractable)
        {
            isWanted = !isWanted;
            OnWanted.Raise(isWanted);
            return;
        }

        isWanted = false;
        IsActive = !IsActive;
        (IsActive ? OnActivateClick : OnDeactivateClick).Raise();
    }

    private void TimerStops()
    {
        OnTimerStops.Raise();
        Render(0, barSize, time, 0);
    }

    private void PlaceLines()
    {
        while (lines.Count < barSize - 1)
            lines.Add(lineContainer.Add(line));

        for (int i = 0; i < lines.Count; i++)
        {
            lines[i].SceneObject.SetActive(i < barSize - 1);
            lines[i].Rect.AnchoredPosition = new Vector2((i + 1f) / barSize * lineContainer.Size.X, 0f);
        }
    }
}
