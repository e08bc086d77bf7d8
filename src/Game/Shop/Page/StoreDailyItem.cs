namespace Kestrane.Ombrix;

/// <summary>Can be had so many times a day. Then it says when it comes again.</summary>
public sealed class StoreDailyItem : StoreItem
{
    [SceneData] internal Label? titleText, availability;

    /// <summary>Seen only while there is nothing to be had.</summary>
    [SceneData] internal Component? text;

    /// <summary>Seen only where a film waits.</summary>
    [SceneData] internal Component? notification;
    [SceneData] internal Timer? timer;

    /// <summary>It can be had again. With its id.</summary>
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
