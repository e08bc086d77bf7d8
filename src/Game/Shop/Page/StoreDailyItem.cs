namespace Kestrane.Ombrix;

/// <summary>An item with a limited number of purchases a day. When they are used up, a timer shows when it can be bought again.</summary>
public sealed class StoreDailyItem : StoreItem
{
    [SceneData] internal Label? titleText, availability;

    /// <summary>Visible only while the item is used up.</summary>
    [SceneData] internal Component? text;

    /// <summary>Visible only while an advert can be watched for the item.</summary>
    [SceneData] internal Component? notification;
    [SceneData] internal Timer? timer;

    /// <summary>Raised with the item's id when it can be bought again.</summary>
    public event Action<string>? OnCounterOffEnded;

    public override void Created()
    {
        base.Created();
        timer?.OnTimerFinish.Add(EndRest);
    }

    public override async Task Render(Dictionary<string, object?> iapItem)
    {
        await base.Render(iapItem);
        Toggle(iapItem);
    }

    public void OnItemPurchase(Dictionary<string, object?> iapitem)
    {
        itemUsages = (int)iapitem["usages"]!;
        isActive = availabilityInt == 0 || itemUsages < availabilityInt;
        Toggle(iapitem);
    }

    private void Toggle(Dictionary<string, object?> iapItem)
    {
        SetInteractable(isActive);
        notification?.SceneObject.SetActive(isActive && isAd);
        text?.SceneObject.SetActive(!isActive);
        if (titleText.Exists())
            titleText.Text = iapItem["display_name"] as string ?? "";
        if (availability.Exists())
            availability.Text = availabilityInt > 1 ? $"{availabilityInt - itemUsages}/{availabilityInt}" : "";

        if (isActive)
            timer?.StopTimer(hideTimer: true);
        else
            timer?.StartTimer((int)iapItem["seconds_remaining"]!);
        OnToggle.Raise(isActive);
    }

    private void EndRest()
    {
        SetInteractable(isInteractable: true);
        OnCounterOffEnded?.Invoke(StoreItemId);
    }
}
