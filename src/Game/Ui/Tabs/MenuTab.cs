namespace Kestrane.Ombrix;

/// <summary>A tab in a row, with its button, its badges, and its page.</summary>
public class MenuTab : Interactable
{
    [SceneData] internal string id = "";
    [SceneData] internal CanvasGroup? canvasGroup;
    [SceneData] internal bool isSelectedOnStart;
    [SceneData] internal Image? picture;
    [SceneData] internal Badge? badge;
    [SceneData] internal Component? specialBadge, newBadge;
    [SceneData] internal TabButtonTimer? timer;

    public readonly SceneEvent OnTabSelected = new(), OnTabDeselected = new();
    public readonly SceneEvent OnTabClicked = new(), OnTabClickedNotInteractable = new();
    public readonly SceneEvent OnSpecialBadge = new(), OnSpecialBadgeOff = new(), OnNewBadge = new(), OnNewBadgeOff = new();

    private const string VISITED = "TabNews_";

    private bool isSelected;
    private string? news;

    /// <summary>When false, a click only raises <see cref="OnTabClickedNotInteractable"/>.</summary>
    public bool IsInteractable { get; private set; } = true;

    public int counterSelected { get; private set; }

    [SceneData] public bool IsVisibleInLiteMode;

    public override void Created()
    {
        base.Created();
        clickButton?.OnClick.Add(OnButtonClicked);
    }

    /// <summary>Selects the tab. A dummy click behaves like the player's, and is ignored if the tab isn't interactable.</summary>
    public void Select(bool dummyClick)
    {
        if (dummyClick)
        {
            OnButtonClicked();
            return;
        }

        isSelected = true;
        counterSelected++;
        ForgetNews();
        OnTabSelected.Raise();
    }

    public void Deselect()
    {
        OnTabDeselected.Raise();
        isSelected = false;
    }

    public bool IsSelected() => isSelected;

    /// <summary>Read by rows that select their first tab themselves.</summary>
    public bool IsSelectedOnStart() => isSelectedOnStart;

    public void ShowBadge(int amount) => badge?.Show(amount);

    public void HideBadge() => badge?.Hide();

    public void ShowSpecialBadge() => SetBadge(specialBadge, OnSpecialBadge, isShown: true);

    public void HideSpecialBadge() => SetBadge(specialBadge, OnSpecialBadgeOff, isShown: false);

    public void ShowNewBadge() => SetBadge(newBadge, OnNewBadge, isShown: true);

    /// <summary>Shows "New" until the player visits the page, and never again for the same news.</summary>
    /// <param name="what">Identifies the news, for example the run of an event.</param>
    public void ShowNews(string what)
    {
        if (Host.Preferences.HasSeenFeature(VISITED + id, what))
            return;

        news = what;
        if (isSelected)
            ForgetNews();
        else
            ShowNewBadge();
    }

    public void HideNewBadge() => SetBadge(newBadge, OnNewBadgeOff, isShown: false);

    /// <summary>Shows or hides the tab and its page.</summary>
    public void ShowContent() => SetContent(isShown: true);

    public void HideContent() => SetContent(isShown: false);

    public override void SetInteractable(bool isInteractable) => IsInteractable = isInteractable;

    public void StartTimerOnTabButton(DateTime endTime, Action? onTimeEndedCallback) =>
        timer?.StartTimer(endTime, onTimeEndedCallback);

    public void StartTimerOnTabButton(string key, DateTime endTime, Action? onTimeEndedCallback) =>
        timer?.StartTimer(key, endTime, onTimeEndedCallback);

    public void StopTimerOnTabButton() => timer?.StopTimer();

    public void StopTimerOnTabButton(string key) => timer?.StopTimer(key);

    private void ForgetNews()
    {
        if (news == null)
            return;

        Host.Preferences.SetFeatureAsSeen(VISITED + id, news);
        news = null;
        HideNewBadge();
    }

    private void OnButtonClicked()
    {
        if (!IsInteractable)
        {
            OnTabClickedNotInteractable.Raise();
            return;
        }

        OnTabClicked.Raise();
        if (!isSelected)
            Select(dummyClick: false);
    }

    private static void SetBadge(Component? badge, SceneEvent happening, bool isShown)
    {
        happening.Raise();
        badge?.SceneObject.SetActive(isShown);
    }

    private void SetContent(bool isShown)
    {
        SceneObject.SetActive(isShown);
        if (!canvasGroup.Exists())
            return;

        canvasGroup.IsInteractable = isShown;
        canvasGroup.Alpha = isShown ? 1f : 0f;
    }
}
