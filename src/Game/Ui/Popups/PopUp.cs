namespace Kestrane.Ombrix;

/// <summary>
/// The base of every popup. It shows what it is given and reports what is pressed; only its queue shows and hides it.
/// </summary>
public class PopUp : Component, INavigateable, IShowsPictures
{
    [SceneData] internal Button? close, actionButton;
    [SceneData] internal TextHolder? bodyTextHolder;
    [SceneData] internal Label? buttonTMP, timeText;
    [SceneData] internal CanvasGroup? canvasGroup;

    /// <summary>What the action button says unless <see cref="Render"/> is given another text.</summary>
    [SceneData] internal string defaultButtonText = "";

    /// <summary>For popups that word the time themselves.</summary>
    [SceneData] internal string timeTextFormat = "{0}";

    /// <summary>Its name; for one that is made when it is first needed, also that of its asset.</summary>
    [SceneData] internal string id = "";

    /// <summary>May lie over others that are open.</summary>
    [SceneData] internal bool isCanBeOverlay;

    /// <summary>Nothing lies over it: what could, waits until it has closed.</summary>
    [SceneData] internal bool standsAlone;

    /// <summary>May be queued right behind itself.</summary>
    [SceneData] internal bool canBeCosecutive;

    /// <summary>Waits in a list of its own, beside the ordinary ones.</summary>
    [SceneData] internal bool isBackgroundPopup;
    [SceneData] internal float beforeOpenDelay, afterCloseDelay;

    /// <summary>Raised by <see cref="Render"/>: with or without a countdown.</summary>
    public readonly SceneEvent OnUseTimer = new(), OnNoTimer = new();

    /// <summary>The popup wants to be closed; the layout decides how.</summary>
    public readonly SceneEvent<string> OnClose = new();

    /// <summary>Take off what listens only to this showing.</summary>
    private readonly List<Action> endings = [];
    private bool canBeClosed = true;
    private int showings;

    public readonly SceneEvent OnActionButtonClicked = new();

    public event Action? OnDeactivate;

    /// <summary>Says whether it was the player who closed it.</summary>
    public event Action<bool>? OnDeactivateClose;

    public bool isCloseButtonClick { get; protected internal set; }
    public Timer? timer { get; private set; }

    public override void Created()
    {
        base.Created();
        close?.OnClick.Add(OnClosButtonClick);
        actionButton?.OnClick.Add(OnActionButtonClicked.Raise);
        OnDeactivate += () =>
        {
            OnDeactivateClose.Raise(isCloseButtonClick);
            isCloseButtonClick = false;
        };
    }

    /// <summary>
    /// Listens until the popup closes: <c>popup.WhileOpen(popup.OnClaimClick, Like).OnceClosed(Pay)</c>. Nothing has to be taken off.
    /// </summary>
    public PopUp WhileOpen(SceneEvent happening, Action listener)
    {
        happening.Add(listener);
        endings.Add(() => happening.Remove(listener));
        return this;
    }

    public PopUp WhileOpen<T>(SceneEvent<T> happening, Action<T> listener)
    {
        happening.Add(listener);
        endings.Add(() => happening.Remove(listener));
        return this;
    }

    public PopUp WhileOpen<T1, T2>(SceneEvent<T1, T2> happening, Action<T1, T2> listener)
    {
        happening.Add(listener);
        endings.Add(() => happening.Remove(listener));
        return this;
    }

    /// <summary>When this showing is over, and only then.</summary>
    public PopUp OnceClosed(Action action)
    {
        OnDeactivate += Close;
        return this;

        void Close()
        {
            OnDeactivate -= Close;
            action();
        }
    }

    /// <summary>Fills the popup; done when its images are there.</summary>
    public async Task Render(List<Dictionary<string, object?>>? dynamicImages, string? titleText, string? buttonText, Timer? timer)
    {
        await this.ShowPictures(dynamicImages);
        if (!string.IsNullOrEmpty(titleText))
            bodyTextHolder?.Render(titleText);

        string label = string.IsNullOrEmpty(buttonText) ? defaultButtonText : buttonText;
        if (label.Length > 0 && buttonTMP.Exists())
            buttonTMP.Text = label;

        if (timer.Exists())
        {
            RenderTimer(timer);
            OnUseTimer.Raise();
        }
        else
            OnNoTimer.Raise();
    }

    public void HideCloseButton(bool hideCloseButton)
    {
        if (!close.Exists())
            return;

        close.SceneObject.SetActive(!hideCloseButton);
        canBeClosed = !hideCloseButton;
    }

    public void SubscribeToButtonAction(Action callback) => actionButton?.OnClick.Add(callback);

    public void UnsubscribeToButtonAction(Action callback) => actionButton?.OnClick.Remove(callback);

    /// <summary>The back key: as if the player had pressed the close button.</summary>
    public virtual void OnNavigation()
    {
        if (close.Exists() && canBeClosed)
            close.Click();
    }

    public virtual void OnClosButtonClick()
    {
        isCloseButtonClick = true;
        Close();
    }

    public virtual void Close() => OnClose.Raise(id);

    /// <summary>Tells the queue, after so many seconds, that this popup is done.</summary>
    public virtual void Deactivate(float seconds) => RaiseDeactivate(seconds).Forget("Closing a popup");

    public virtual void SubscribeDeactivatePopupEvent(Action action) => OnDeactivate += action;

    public virtual void UnsubscribeDeactivatePopupEvent(Action action) => OnDeactivate -= action;

    public virtual void SetInteractable(bool isInteractable)
    {
        if (canvasGroup.Exists())
            canvasGroup.IsInteractable = isInteractable;
    }

    public override void Disabled()
    {
        base.Disabled();
        if (isCloseButtonClick)
            this.ReleasePictures();
    }

    private async Task RaiseDeactivate(float seconds)
    {
        int showing = showings;
        await Clock.Delay(seconds, UntilDestroyed);

        // The other tap of two has closed it already, and what is seen now is the next showing.
        if (showing != showings)
            return;

        showings++;

        // What the listeners bind now is for the next showing; what they hear now, they should still hear.
        Action[] ended = [.. endings];
        endings.Clear();

        // Each listener for itself: one that fails must not keep the queue from hiding the popup.
        foreach (Action listener in (OnDeactivate?.GetInvocationList() ?? []).Concat(ended))
        {
            try
            {
                listener();
            }
            catch (Exception error)
            {
                Host.Report($"Closing the popup {id}", error);
            }
        }
    }

    private void RenderTimer(Timer countdown)
    {
        StopListening();
        timer = countdown;
        if (countdown.active)
        {
            UpdateTime(countdown.GetTimerFormatted());
            countdown.OnTick += UpdateTime;
            countdown.OnTimerFinish.Add(OnTimerFinished);
        }
        OnDeactivate += OnPopupClose;
    }

    private void UpdateTime(string time)
    {
        if (timeText.Exists())
            timeText.Text = time;
    }

    private void OnTimerFinished()
    {
        StopListening();
        Close();
    }

    private void OnPopupClose()
    {
        StopListening();
        timer = null;
    }

    private void StopListening()
    {
        OnDeactivate -= OnPopupClose;
        if (timer == null)
            return;

        timer.OnTick -= UpdateTime;
        timer.OnTimerFinish.Remove(OnTimerFinished);
    }
}
