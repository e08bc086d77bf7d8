namespace Kestrane.Ombrix;

/// <summary>
/// Starts a turn when it is pressed, and reports when it is released. A long press can switch auto-play on; the next press switches it off. The
/// button's owner decides what a turn costs and whether it may begin.
/// </summary>
public sealed class PlayButton : Component, IPressTarget, IDragTarget
{
    /// <summary>Seconds until a press switches auto-play on; 0 if a long press has another meaning.</summary>
    [SceneData] internal float requiredHoldTime;
    [SceneData] internal Label? autoText;

    /// <summary>The energy bar.</summary>
    [SceneData] internal fillAnimation? fillAnimation;

    public readonly SceneEvent OnButtonDown = new(), OnButtonReleased = new(), OnInactiveClick = new();
    public readonly SceneEvent OnButtonDownNotInteractable = new();
    public readonly SceneEvent OnPressAndHoldStarted = new(), OnPressAndHoldEnded = new();
    public readonly SceneEvent OnAutoPlayAllowed = new(), OnAutoPlayOn = new(), OnAutoPlayOff = new();
    public readonly SceneEvent OnLiteModeStarted = new(), OnLiteModeEnded = new();
    public readonly SceneEvent OnRoundStart = new(), OnRoundEnd = new(), OnAutoPlayRoundEnd = new();

    private bool pressed;
    private float pointerDownTimer;

    /// <summary>Whether a turn is running.</summary>
    private bool isButtonDown;

    /// <summary>Raised when the player wants a turn, even if their energy doesn't pay for it.</summary>
    public event Action? OnButtonClicked;

    public bool IsAutoPlayOn { get; private set; }
    public bool isInteractable { get; set; } = true;
    public bool isTurnAllowed { get; set; }
    public bool isAutoPlayAllowed { get; private set; }

    public void Press(Vector2 windowPoint)
    {
        if (!isInteractable)
        {
            OnButtonDownNotInteractable.Raise();
            return;
        }

        if (pressed)
            return;

        pressed = true;
        if (IsAutoPlayOn)
            OnButtonReleased.Add(CloseAutoPlayOnButtonReleased);
        else if (isButtonDown && isAutoPlayAllowed)
            BeginPress();
        else if (!isTurnAllowed)
        {
            OnInactiveClick.Raise();
            OnButtonClicked.Raise();
        }
        else if (!isButtonDown)
            BeginPress(OnButtonClicked);
    }

    public void Release(Vector2 windowPoint)
    {
        if (!pressed)
            return;

        OnButtonReleased.Raise();
        pressed = false;
        pointerDownTimer = 0f;
    }

    // The button takes drags so that the pages behind it don't scroll.
    void IDragTarget.Drag(Vector2 movement) { }
    void IDragTarget.Drop() { }

    public void SetIsAutoPlayAllowed(bool isAllowed)
    {
        isAutoPlayAllowed = isAllowed;
        if (isAllowed)
            OnAutoPlayAllowed.Raise();

        ShowAutoText();
    }

    public void SetPlayMode(bool isAutoOn)
    {
        IsAutoPlayOn = isAutoOn;
        ShowAutoText();
        (isAutoOn ? OnAutoPlayOn : OnAutoPlayOff).Raise();
    }

    /// <summary>Call this when a turn begins and when it ends. In auto-play, the next turn follows without a press.</summary>
    public void UpdateRoundStatus(bool isTurnRunning)
    {
        if (isTurnRunning)
            OnRoundStart.Raise();
        else
            (IsAutoPlayOn ? OnAutoPlayRoundEnd : OnRoundEnd).Raise();

        isButtonDown = isTurnRunning || IsAutoPlayOn;
    }

    public void ShowEnergy(long steps, long maxEnergy)
    {
        fillAnimation?.capacity = maxEnergy;
        fillAnimation?.FillTo(steps);
    }

    /// <summary>Shows the lent steps of lite mode, and a full bar, because these steps aren't refilled.</summary>
    public void EnterLiteMode(long stepsCount)
    {
        fillAnimation?.Set(stepsCount, stepsCount);
        OnLiteModeStarted.Raise();
    }

    public void ExitLiteMode(long stepsCount, long maxEnergy)
    {
        fillAnimation?.Set(stepsCount, maxEnergy);
        OnLiteModeEnded.Raise();
    }

    private void ShowAutoText() => autoText?.SceneObject.SetActive(isAutoPlayAllowed && !IsAutoPlayOn);

    private void BeginPress(Action? turn = null)
    {
        OnButtonDown.Raise();
        turn.Raise();
        if (isAutoPlayAllowed && requiredHoldTime > 0f)
            StartRoutine(HoldButton());
    }

    private IEnumerator<Wait> HoldButton()
    {
        OnPressAndHoldStarted.Raise();
        while (pressed && pointerDownTimer < requiredHoldTime)
        {
            yield return Wait.Frame;
            pointerDownTimer += Clock.GameDelta;
        }

        if (pointerDownTimer < requiredHoldTime)
            yield break;

        OnPressAndHoldEnded.Raise();
        SetPlayMode(true);
    }

    private void CloseAutoPlayOnButtonReleased()
    {
        OnButtonReleased.Remove(CloseAutoPlayOnButtonReleased);
        SetPlayMode(false);
    }
}
