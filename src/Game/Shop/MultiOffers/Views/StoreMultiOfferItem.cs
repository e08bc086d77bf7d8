namespace Kestrane.Ombrix;

/// <summary>One section of a multi-offer: locked until it opens, and ticked off when it was bought.</summary>
public class StoreMultiOfferItem : StoreItem
{
    [SceneData] internal float beforeBlockingDuration = 0.2f, blockingDuration = 0.6f, closingTime = 0.4f;

    /// <summary>Covers the section while it is locked. A press on it tells why.</summary>
    [SceneData] internal Button? lockButton;

    /// <summary>Shows the points that the section adds to the offer's bar.</summary>
    [SceneData] internal Component? gaeIconPanel;
    [SceneData] internal Label? amountGivenText;

    /// <summary>Raised when the section is bought. The second is used when no section waits to slide in.</summary>
    public readonly SceneEvent OnPurchase = new(), OnPurchaseLast = new();

    /// <summary>Raised when the section is drawn as already bought.</summary>
    public readonly SceneEvent OnPurchaseLastState = new();
    public readonly SceneEvent OnEnter = new(), OnClose = new();

    /// <summary>Raised when a bought section has opened others.</summary>
    public readonly SceneEvent OnBlocker = new();

    /// <summary>Raised before the section is drawn, with its type.</summary>
    public readonly SceneEvent<MultiOfferItemType> OnTypeChanged = new();

    /// <summary>
    /// Raised when another section of the same choice group was bought: the first with an animation, the second for the final state.
    /// </summary>
    public readonly SceneEvent OnBlockingByChoiceGroupRival = new(), OnBlockByChoiceGroupRival = new();

    /// <summary>Raised with the index among the visible sections.</summary>
    public readonly SceneEvent<int> OnUpdateLocation = new();

    /// <summary>Raised with the missing currency.</summary>
    public readonly SceneEvent<string> OnInsufficientFunds = new();

    private int offerUsages;
    private bool isBlockerItem;

    public bool IsPermanentlyBlocked { get; private set; }
    public bool IsInteractable => clickButton is { IsInteractable: true };

    public override void Created()
    {
        base.Created();
        lockButton?.OnClick.Add(() =>
        {
            if (IsLocked && !IsPermanentlyBlocked)
                OnLockedClick.Raise();
        });
    }

    /// <summary>Draws the section. Completes when its pictures are loaded.</summary>
    /// <param name="offerUsages">How many times the whole offer was bought.</param>
    /// <param name="showEnterAnimation">Plays the animation of a section that slides in.</param>
    public virtual async Task Render(
        Dictionary<string, object?> iapItem, int offerUsages, bool showEnterAnimation, bool isLocked, bool isUnlimitedOffer,
        bool isBlockedByChoiceGroupRival)
    {
        (IsPermanentlyBlocked, isBlockerItem) = (isBlockedByChoiceGroupRival, iapItem.GetValueOrDefault("is_blocker") is true);
        OnTypeChanged.Raise(FindType(iapItem));
        await Render(iapItem);
        this.offerUsages = offerUsages;
        isActive &= isUnlimitedOffer || itemUsages <= offerUsages;
        RenderScore(iapItem.GetValueOrDefault("score_reward") as int? ?? 0);

        this.Show();
        if (IsPermanentlyBlocked)
        {
            BlockOnPermanently();
            return;
        }

        Lock(isLocked);
        if (showEnterAnimation)
            OnEnter.Raise();
        if (!isActive)
        {
            SetInteractable(false);
            OnPurchaseLastState.Raise();
            TellBlocker();
        }
    }

    /// <summary>A section that was ruled out by another choice stays locked.</summary>
    public override void Lock(bool isLocked)
    {
        if (IsPermanentlyBlocked)
            return;

        base.Lock(isLocked);
        SetInteractable(!isLocked);
    }

    public override async Task ShowUnlocking()
    {
        if (IsPermanentlyBlocked)
            return;

        SetInteractable(false);
        await base.ShowUnlocking();
        Lock(false);
    }

    public async Task ShowBlocking()
    {
        SetInteractable(false);
        await Clock.GameDelay(beforeBlockingDuration, UntilDestroyed);
        OnBlockingByChoiceGroupRival.Raise();
        await Clock.GameDelay(blockingDuration, UntilDestroyed);
        BlockOnPermanently();
    }

    public void BlockOnPermanently()
    {
        IsPermanentlyBlocked = IsLocked = true;
        SetInteractable(false);
        OnBlockByChoiceGroupRival.Raise();
    }

    /// <param name="isPurchaseLast">Whether no section waits to slide in.</param>
    public void Purchase(bool isPurchaseLast)
    {
        itemUsages++;
        isActive = availabilityInt == 0 || itemUsages < offerUsages;
        SetInteractable(isActive);
        (isPurchaseLast ? OnPurchaseLast : OnPurchase).Raise();
        TellBlocker();
    }

    /// <summary>Slides the section out, to make room for the next one.</summary>
    public async Task Close()
    {
        OnClose.Raise();
        await Clock.GameDelay(closingTime, UntilDestroyed);
        this.Hide();
    }

    public void UpdateLocation(int locationIndex) => OnUpdateLocation.Raise(locationIndex);

    public Transform GetPrizeTransform() => prizePanel.Exists() ? prizePanel.Transform : Transform;

    private static MultiOfferItemType FindType(Dictionary<string, object?> iapItem) =>
        iapItem.GetValueOrDefault("is_task") is true ? MultiOfferItemType.TaskOffer
            : iapItem.GetValueOrDefault("is_big_prize") is true ? MultiOfferItemType.BigPrize : MultiOfferItemType.Default;

    private void TellBlocker()
    {
        if (isBlockerItem)
            OnBlocker.Raise();
    }

    private void RenderScore(int score)
    {
        gaeIconPanel?.SceneObject.SetActive(score > 0);
        if (amountGivenText.Exists())
            amountGivenText.Text = $"{score}";
    }
}
