namespace Kestrane.Ombrix;

/// <summary>A building of the player's own island: for sale, growing, standing or broken.</summary>
public sealed class IslandItem : IslandItemBase
{
    /// <summary>Limits the seconds that each building grows when several are bought at once.</summary>
    private const float LONGEST_BULK_BUILD = 2f;

    /// <summary>In seconds.</summary>
    [SceneData] internal float repairTime = 1.5f;

    public readonly SceneEvent OnBuilding = new(), OnRepairing = new(), OnCancelBuild = new(), OnCancelRepair = new();
    public readonly SceneEvent OnDeselect = new();

    public readonly SceneEvent OnBoost = new(), OnBoostOff = new();

    /// <summary>Raised when the player wants to see who broke the building, which is selected then.</summary>
    public readonly SceneEvent OnAttackerTapped = new();

    /// <summary>Raised when the building is shown broken, with whether a neighbour's postcard would repair it.</summary>
    public readonly SceneEvent<bool> OnBrokenItemWithAd = new();

    /// <summary>Raised with the building's name when the player taps a finished building.</summary>
    public readonly SceneEvent<string> OnAdmired = new();

    /// <summary>Raised with true when the player can afford the building, which then invites a tap, and with false when they no longer can.</summary>
    public readonly SceneEvent<bool> OnAffordable = new();

    /// <summary>Raised while the building grows, with the remaining time as text, and the progress from 0 to 1.</summary>
    public readonly SceneEvent<string, float> OnTimeTick = new();
    public readonly SceneEvent<IslandItem> OnTimerFinished = new();

    /// <summary>Raised when the building is finished: the first when it becomes visible, the second when the game can go on.</summary>
    public readonly SceneEvent<IslandItem> OnRenderOn = new(), OnReady = new();

    /// <summary>Raised when the building is shown finished for the first time on this device.</summary>
    public readonly SceneEvent OnReadyRunOnce = new();

    private float timeLeft, duration;
    private bool isBulkBuild;
    private CancellationTokenSource? repair;

    /// <summary>Whether the player can afford the building.</summary>
    public bool isAvailable
    {
        get;
        set
        {
            field = value;
            OnAffordable.Raise(IsOffered);
        }
    }

    public override bool Clickable
    {
        get => base.Clickable;
        set
        {
            base.Clickable = value;
            OnAffordable.Raise(IsOffered);
        }
    }

    public bool isAvailableForFix { get; set; }

    /// <summary>Whether a neighbour's postcard would repair the building.</summary>
    public bool isPromotionFixable
    {
        get;
        set
        {
            field = value;
            if (isBroken)
                OnBrokenItemWithAd.Raise(value);
        }
    }

    public bool isBuilding { get; private set; }

    public bool isBoosted { get; private set; }
    public int BoostSpeed => item?.BoostSpeed ?? 1;
    public bool isSelected { get; private set; }
    public bool IsIntact => IsReady && !isBroken;

    private bool IsOffered => isAvailable && Clickable && !isSelected && !IsReady && !isBuilding;

    /// <summary>The progress of a growing building from 0 to 1, and the remaining time.</summary>
    public float Progress => duration > 0f ? 1f - timeLeft / duration : 1f;
    public string TimeText => ReturnTime((int)MathF.Ceiling(timeLeft));

    /// <summary>The record is repaired, but the view still shows the building broken.</summary>
    public bool IsRepaired => isBroken && item?.GetIsBroken() == false;

    private bool IsNewReady
    {
        get => Host.Preferences.GetInt($"{id}_is_new_ready") == 1;
        set => Host.Preferences.SetInt($"{id}_is_new_ready", value ? 1 : 0);
    }

    public override void Started()
    {
        base.Started();
        button.OnClick.Add(Click);
        attacker.With<Button>().OnClick.Add(VisitAttacker);
    }

    public override void Destroyed()
    {
        repair?.Cancel();
        base.Destroyed();
    }

    public override void Render(IPlayerIslandItem item)
    {
        bool wasIntact = IsIntact;
        repair?.Cancel();
        isBuilding = false;
        base.Render(item);

        if (IsIntact && !wasIntact)
            Ready();
        else if (!IsReady && item.GetRemainingTime() >= 0)
            Grow(item.GetBuildDuration(), item.GetRemainingTime(), isBulk: false);
        if (!isBuilding)
            SetBoosted(false);
    }

    public void Refresh() => Render(item!);

    /// <summary>Animates the growth of a building that was bought with others, and is finished already. Completes when the animation ends.</summary>
    public async Task BuildBComplete()
    {
        float seconds = MathF.Min(item!.GetBuildDuration(), LONGEST_BULK_BUILD);
        Grow(seconds, seconds, isBulk: true);
        await Clock.WaitWhile(() => isBuilding, UntilDestroyed);
    }

    /// <summary>Restores the building after the server has refused the purchase.</summary>
    public void CancelBuild()
    {
        OnCancelBuild.Raise();
        Refresh();
    }

    public void CancelRepair()
    {
        OnCancelRepair.Raise();
        Refresh();
    }

    public async Task Repair()
    {
        repair?.Cancel();
        repair = CancellationTokenSource.CreateLinkedTokenSource(UntilDestroyed);
        OnRepairing.Raise();
        await Clock.Delay(repairTime, repair.Token);
        isBroken = false;
        Ready();
    }

    public void SelectItem()
    {
        isSelected = true;
        OnSelection.Raise();
    }

    public void ResetSelected()
    {
        if (!isSelected)
            return;

        isSelected = false;
        OnDeselect.Raise();
        OnAffordable.Raise(IsOffered);
    }

    /// <summary>Formats the time as days and hours, hours and minutes, or minutes and seconds. Empty if no time is left.</summary>
    public static string ReturnTime(int seconds)
    {
        (int whole, char unit, int rest, char restUnit) = seconds switch
        {
            >= 86400 => (seconds / 86400, 'D', seconds % 86400 / 3600, 'H'),
            >= 3600 => (seconds / 3600, 'H', seconds % 3600 / 60, 'M'),
            >= 60 => (seconds / 60, 'M', seconds % 60, 'S'),
            _ => (seconds, 'S', 0, ' ')
        };
        if (seconds <= 0)
            return "";

        return rest > 0 ? $"{whole}{unit} {rest}{restUnit}" : $"{whole}{unit}";
    }

    public override void Update(float deltaTime)
    {
        if (!isBuilding)
            return;

        SetBoosted(!isBulkBuild && item!.GetIsBoosted());
        timeLeft -= (isBulkBuild ? deltaTime : Clock.RealDelta) * (isBoosted ? BoostSpeed : 1);

        // After a pause, only the record's time is right. It can't replace the view's time altogether, because it has whole seconds only.
        if (!isBulkBuild)
            timeLeft = MathF.Min(timeLeft, item!.GetRemainingTime());

        if (timeLeft > 0f)
        {
            OnTimeTick.Raise(TimeText, Progress);
            return;
        }

        OnTimerFinished.Raise(this);
        Ready();
    }

    private void Grow(float seconds, float left, bool isBulk)
    {
        (duration, timeLeft, isBulkBuild, isBuilding) = (seconds, left, isBulk, true);
        OnBuilding.Raise();
    }

    private void SetBoosted(bool isBoosted)
    {
        if (isBoosted == this.isBoosted)
            return;

        this.isBoosted = isBoosted;
        (isBoosted ? OnBoost : OnBoostOff).Raise();
    }

    private void Ready()
    {
        IsReady = true;
        isBuilding = false;
        SetBoosted(false);
        OnRenderOn.Raise(this);
        if (!IsNewReady)
        {
            IsNewReady = true;
            OnReadyRunOnce.Raise();
        }

        OnReady.Raise(this);
    }

    private void Click()
    {
        if (!Clickable)
            return;

        if (IsIntact)
        {
            OnAdmired.Raise(item!.Name);
            return;
        }

        bool isSecondTap = isSelected;
        SelectItem();
        if (isSecondTap && isBroken)
            OnAttackerTapped.Raise();
    }

    private void VisitAttacker()
    {
        if (!Clickable || !isBroken)
            return;

        SelectItem();
        OnAttackerTapped.Raise();
    }
}
