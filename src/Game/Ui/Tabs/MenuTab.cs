namespace Kestrane.Ombrix;

/// <summary>One of a row of tabs: what is pressed, its badges, and the page that belongs to it.</summary>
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

    private bool isSelected;

    /// <summary>Off: it still takes the click, and says so.</summary>
    public bool IsInteractable { get; private set; } = true;

    /// <summary>How often it was selected.</summary>
    public int counterSelected { get; private set; }

    [SceneData] public bool IsVisibleInLiteMode;

    public override void Created()
    {
        base.Created();
        clickButton?.OnClick.Add(OnButtonClicked);
    }

    /// <summary>As if it had been clicked, or past all that.</summary>
    public void Select(bool dummyClick)
    {
        if (dummyClick)
        {
            OnButtonClicked();
            return;
        }

        isSelected = true;
        counterSelected++;
        OnTabSelected.Raise();
    }

    public void Deselect()
    {
        OnTabDeselected.Raise();
        isSelected = false;
    }

    public bool IsSelected() => isSelected;

    /// <summary>For rows that choose their first tab themselves.</summary>
    public bool IsSelectedOnStart() => isSelectedOnStart;

    public void ShowBadge(int amount) => badge?.Show(amount);

    public void HideBadge() => badge?.Hide();

    public void ShowSpecialBadge() => SetBadge(specialBadge, OnSpecialBadge, isShown: true);

    public void HideSpecialBadge() => SetBadge(specialBadge, OnSpecialBadgeOff, isShown: false);

    public void ShowNewBadge() => SetBadge(newBadge, OnNewBadge, isShown: true);

    public void HideNewBadge() => SetBadge(newBadge, OnNewBadgeOff, isShown: false);

    /// <summary>The page, and the way there.</summary>
    public void ShowContent() => SetContent(isShown: true);

    public void HideContent() => SetContent(isShown: false);

    public override void SetInteractable(bool isInteractable) => IsInteractable = isInteractable;

    public void StartTimerOnTabButton(DateTime endTime, Action? onTimeEndedCallback) =>
        timer?.StartTimer(endTime, onTimeEndedCallback);

    public void StartTimerOnTabButton(string key, DateTime endTime, Action? onTimeEndedCallback) =>
        timer?.StartTimer(key, endTime, onTimeEndedCallback);

    public void StopTimerOnTabButton() => timer?.StopTimer();

    public void StopTimerOnTabButton(string key) => timer?.StopTimer(key);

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
