namespace Kestrane.Ombrix;

/// <summary>The base class of all popups. A popup shows its data and raises events for presses; only its queue shows and hides it.</summary>
public class PopUp : Component, INavigateable, IShowsPictures
{
    [SceneData] internal Button? close, actionButton;
    [SceneData] internal TextHolder? bodyTextHolder;
    [SceneData] internal Label? buttonTMP, timeText;
    [SceneData] internal CanvasGroup? canvasGroup;

    /// <summary>The picture behind the title, which can have the colour of an event.</summary>
    [SceneData] internal Image? ribbon;

    /// <summary>The action button's text, unless <see cref="Render"/> gets another one.</summary>
    [SceneData] internal string defaultButtonText = "";

    /// <summary>Formats the remaining time.</summary>
    [SceneData] internal string timeTextFormat = "{0}";

    /// <summary>The popup's id, which is also the name of its asset.</summary>
    [SceneData] internal string id = "";

    /// <summary>The popup may open over others.</summary>
    [SceneData] internal bool isCanBeOverlay;

    /// <summary>No popup may open over this one. Overlays wait until it has closed.</summary>
    [SceneData] internal bool standsAlone;

    /// <summary>The game starts anew when this popup closes, so only the player may close it.</summary>
    internal bool EndsGame { get; set; }

    /// <summary>The popup may be queued twice in a row.</summary>
    [SceneData] internal bool canBeCosecutive;

    /// <summary>The popup waits in a separate list for background popups.</summary>
    [SceneData] internal bool isBackgroundPopup;
    [SceneData] internal float beforeOpenDelay, afterCloseDelay;

    /// <summary>Raised by <see cref="Render"/>, with or without a timer.</summary>
    public readonly SceneEvent OnUseTimer = new(), OnNoTimer = new();

    /// <summary>Raised when the popup should close. The layout plays the animation, and then hides it.</summary>
    public readonly SceneEvent<string> OnClose = new();

    /// <summary>Remove the handlers that were added for this showing only.</summary>
    private readonly List<Action> endings = [];
    private bool canBeClosed = true;
    private int showings;

    public readonly SceneEvent OnActionButtonClicked = new();

    /// <summary>Raised when another popup has to wait until this one has closed.</summary>
    public event Action? OnOthersWait;

    public event Action? OnDeactivate;

    /// <summary>Raised with whether the player has closed the popup.</summary>
    public event Action<bool>? OnDeactivateClose;

    /// <summary>Somebody has filled the popup, and isn't done with it yet. See <see cref="Popups.FindUnused{T}"/>.</summary>
    internal bool IsInUse { get; set; }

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

    /// <summary>Adds a handler that is removed when the popup closes: <c>popup.WhileOpen(popup.OnClaimClick, Like).OnceClosed(Pay)</c>.</summary>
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

    /// <summary>Calls back once, when this showing is over.</summary>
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

    internal void TellOthersWait() => OnOthersWait.Raise();

    /// <summary>Fills the popup. Completes when its pictures are loaded.</summary>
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

    /// <summary>Handles the back key like a press on the close button.</summary>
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

    /// <summary>Tells the queue after a delay that this popup has closed.</summary>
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

        // A second tap may arrive when the popup has closed and opened again, which it mustn't close.
        if (showing != showings)
            return;

        showings++;

        // The list is copied, as handlers may add others for the next showing.
        Action[] ended = [.. endings];
        endings.Clear();

        // Handlers are called one by one, so that an exception doesn't keep the queue from hiding the popup.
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
        if (timeText.Exists())
        {
            HurryLook look = timeText.WithOne<HurryLook>();
            (look.followed, look.digits) = (countdown, timeText);
        }
        if (countdown.active)
        {
            UpdateTime();
            countdown.OnTick += Tick;
            countdown.OnTimerFinish.Add(OnTimerFinished);
        }
        OnDeactivate += OnPopupClose;
    }

    private void Tick(string time) => UpdateTime();

    private void UpdateTime()
    {
        if (timeText.Exists())
            timeText.Text = timer!.GetTimerInFull();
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

        timer.OnTick -= Tick;
        timer.OnTimerFinish.Remove(OnTimerFinished);
    }
}
