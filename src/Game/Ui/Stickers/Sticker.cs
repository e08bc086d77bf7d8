using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The small button of an event or offer at the edge of the screen, with a picture, an amount, a timer, and perhaps a lock.</summary>
public partial class Sticker : Interactable, IShowsPictures
{
    [SceneData] internal Image? picture;
    [SceneData] internal Counter? counter;
    [SceneData] internal Badge? badge;

    /// <summary>Shows the level that unlocks the event.</summary>
    [SceneData] internal TextHolder? lockText;

    /// <summary>Visible when the event's goal is reached.</summary>
    [SceneData] internal Component? doneMark;

    /// <summary>Seconds for which further taps are ignored.</summary>
    [SceneData] internal float cooldownClickTime = 2f;
    [SceneData] internal string stickerId = "";

    private bool isInteractable = true, isResting;

    public readonly SceneEvent OnComplete = new();

    /// <summary>Raised with the id, the sticker, and whether it is locked.</summary>
    public event Action<string, Sticker, bool>? OnClickAction;
    public event Action<Sticker>? OnEnded;

    public string Id => stickerId;
    public Counter? Counter => counter;
    public bool isComplete { get; private set; }

    public override void Created()
    {
        base.Created();
        clickButton?.OnClick.Add(Click);
    }

    /// <summary>Shows the data. The pictures load in the background.</summary>
    public virtual void Render(Dictionary<string, object?> data) => Render(data, null).Forget($"Showing the sticker {data.GetValueOrDefault("id")}");

    /// <summary>Shows the data, with the given timer if there is one. Completes when the pictures are loaded.</summary>
    public async Task Render(Dictionary<string, object?> data, Timer? timer)
    {
        stickerId = Convert.ToString(data["id"], CultureInfo.InvariantCulture) ?? "";
        isLimitedOffer = Flag(data, "is_limited_offer");

        // The state is shown without waiting, as pictures from the web may take long or never arrive.
        Task pictures = this.ShowPictures(PicturePlaces.ImagesOf(data));
        ShowState(data, timer);
        await pictures;
    }

    private void ShowState(Dictionary<string, object?> data, Timer? timer)
    {
        SetActive(Flag(data, "forced_activation", unless: true));
        if (Flag(data, "show_counter") && !HasSeveralBalances(data) && Conversion.GetCounterAmount(data) is long shown)
            ShowCounter(shown);

        if (!Flag(data, "show_timer"))
        {
            ResetTimers(hideTimer: true);
            return;
        }
        StartTimer(data, timer);

        isComplete = Flag(data, "isComplete");
        doneMark?.SceneObject.SetActive(isComplete);
        if (isComplete)
        {
            badge?.Hide();
            OnComplete.Raise();
            return;
        }

        if (!data.ContainsKey("isLocked"))
            return;

        Lock(Flag(data, "isLocked"));
        if (IsLocked)
        {
            // The level stands in their place.
            badge?.Hide();
            counter?.SetActive(false);
            if (data.GetValueOrDefault("startingLevelAvailable") is { } level)
            {
                lockText?.Render(level);
                lockText?.Show();
            }
        }
        else if (data.GetValueOrDefault("counterAmount") is long amount)
            counter?.SetValue(amount, 0);
    }

    public sealed override void SetInteractable(bool isInteractable)
    {
        this.isInteractable = isInteractable;
        SetButtons(isInteractable);
    }

    public void UpdateCounter(long counterAmount)
    {
        if (counter.Exists() && !Conversion.AreEqual(counter.Value, counterAmount))
            counter.SetValue(counterAmount, 0);
    }

    public void ToggleBadge(bool show, int amount)
    {
        if (show)
            badge?.Show(amount);
        else
            badge?.Hide();
    }

    public void SetActive(bool isActive) => SceneObject.SetActive(isActive);

    public void Close() => this.Hide();

    /// <summary>Hides the sticker and releases its pictures.</summary>
    public void DoClose()
    {
        this.Hide();
        this.ReleasePictures();
    }

    protected virtual void SetButtons(bool areInteractable) => base.SetInteractable(areInteractable);

    protected override void RefuseClick()
    {
        if (!isResting)
            base.RefuseClick();
    }

    private static bool Flag(Dictionary<string, object?> data, string key, bool unless = false) =>
        data.GetValueOrDefault(key) as bool? ?? unless;

    private static bool HasSeveralBalances(Dictionary<string, object?> data) =>
        data.GetValueOrDefault("vc_balance") is IReadOnlyDictionary<string, long> { Count: > 1 };

    private void ShowCounter(long amount)
    {
        counter?.SetActive(true);
        counter?.SetValue(amount, 0);
    }

    private void Click()
    {
        if (!IsLocked)
            Rest().Forget("Ignoring further taps on a sticker");
        OnClickAction?.Invoke(stickerId, this, IsLocked);
    }

    private async Task Rest()
    {
        SetButtons(false);
        isResting = true;
        await Clock.GameDelay(cooldownClickTime, UntilDestroyed);
        isResting = false;
        SetButtons(isInteractable);
    }
}
