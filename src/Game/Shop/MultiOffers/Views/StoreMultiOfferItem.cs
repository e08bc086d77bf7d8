namespace Kestrane.Ombrix;

/// <summary>One piece of an offer that is taken piece by piece: closed until its turn comes, gone or ticked off once it was taken.</summary>
public class StoreMultiOfferItem : StoreItem
{
    [SceneData] internal float beforeBlockingDuration = 0.2f, blockingDuration = 0.6f, closingTime = 0.4f;

    /// <summary>Lies over it while it is locked, and tells why.</summary>
    [SceneData] internal Button? lockButton;

    /// <summary>Points for the offer's bar.</summary>
    [SceneData] internal Component? gaeIconPanel;
    [SceneData] internal Label? amountGivenText;

    /// <summary>Taken, with others still to come, or as one of the last.</summary>
    public readonly SceneEvent OnPurchase = new(), OnPurchaseLast = new();

    /// <summary>It was taken before it is seen.</summary>
    public readonly SceneEvent OnPurchaseLastState = new();
    public readonly SceneEvent OnEnter = new(), OnClose = new();

    /// <summary>It was one that opens others.</summary>
    public readonly SceneEvent OnBlocker = new();

    /// <summary>What kind of piece it shows from now on.</summary>
    public readonly SceneEvent<MultiOfferItemType> OnTypeChanged = new();

    /// <summary>Another one was chosen instead: it is closing, or has been closed.</summary>
    public readonly SceneEvent OnBlockingByChoiceGroupRival = new(), OnBlockByChoiceGroupRival = new();

    /// <summary>With its place among those that are seen.</summary>
    public readonly SceneEvent<int> OnUpdateLocation = new();

    /// <summary>With the currency that is missing.</summary>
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

    /// <summary>Shows it as it stands. Done when the pictures are there.</summary>
    /// <param name="offerUsages">How often the whole offer was bought.</param>
    /// <param name="showEnterAnimation">It has just come.</param>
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

    /// <summary>One that was lost to another stays closed.</summary>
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

    /// <param name="isPurchaseLast">Nothing waits behind those that are seen.</param>
    public void Purchase(bool isPurchaseLast)
    {
        itemUsages++;
        isActive = availabilityInt == 0 || itemUsages < offerUsages;
        SetInteractable(isActive);
        (isPurchaseLast ? OnPurchaseLast : OnPurchase).Raise();
        TellBlocker();
    }

    /// <summary>It makes room for the next one.</summary>
    public async Task Close()
    {
        OnClose.Raise();
        await Clock.GameDelay(closingTime, UntilDestroyed);
        this.Hide();
    }

    public void UpdateLocation(int locationIndex) => OnUpdateLocation.Raise(locationIndex);

    /// <summary>From where its prizes fly.</summary>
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
