using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Items of one kind, sorted by price.</summary>
public sealed class StoreSection : Component
{
    /// <summary>Views are reused, and never removed.</summary>
    [SceneData] internal List<StoreItem> storeItems = [];

    /// <summary>Creates another view.</summary>
    [SceneData] internal Func<StoreItem> add = null!;

    /// <summary>The first tag of the section's items.</summary>
    [SceneData] internal string id = "";
    [SceneData] internal Interactable? storeSectionLock;
    [SceneData] internal Rect shelf = null!;

    /// <summary>Visible while the section is empty.</summary>
    [SceneData] internal Component? hint;

    public readonly SceneEvent<int> OnStocked = new();

    private bool isAllowed = true, hasGoods, isLocked;

    public event Action<string>? OnItemClick, OnItemClickAd, OnCounterOffEnded;
    public event Action<string, string>? OnInfoClick;

    public string Id => id;

    /// <summary>The level from which players can buy in this section.</summary>
    public int UnlockLevel { get; private set; }

    public void Render(List<Dictionary<string, object?>> list, int playerLevel, int unlockLevel)
    {
        (UnlockLevel, isLocked) = (unlockLevel, playerLevel < unlockLevel);
        Dictionary<string, object?>[] goods = isLocked ? []
            : [.. list.OrderBy(item => ((IReadOnlyDictionary<string, long>)item["virtual_currency"]!).First().Value)];
        while (storeItems.Count < goods.Length)
            Add(add());
        OnStocked.Raise(goods.Length);
        for (int i = 0; i < storeItems.Count; i++)
        {
            storeItems[i].SceneObject.SetActive(i < goods.Length);
            if (i >= goods.Length)
                continue;

            storeItems[i].Render(goods[i]).Forget($"Showing {goods[i]["id"]} in the store");

            // The largest amount has the best value for its price.
            storeItems[i].best?.SceneObject.SetActive(i > 0 && i == goods.Length - 1 && goods[i]["is_free"] is false && goods[i]["is_ad"] is false);
        }

        hasGoods = goods.Length > 0;
        hint?.SceneObject.SetActive(!hasGoods && !isLocked);
        storeSectionLock?.Lock(isLocked);
        Show();
    }

    /// <summary>Shows that an item was bought. False when it isn't in this section, or isn't a daily item.</summary>
    public bool FindItem(Dictionary<string, object?> iapitem)
    {
        StoreItem? item = Find(iapitem["id"]);
        item?.OnHop.Raise();
        if (item is not StoreDailyItem daily)
            return false;

        daily.OnItemPurchase(iapitem);
        return true;
    }

    public void SetItemInteractable(object? itemId) => Find(itemId)?.SetInteractable(isInteractable: true);

    /// <summary>Sets the action that blocks the whole page when a purchase begins here.</summary>
    public void DisableItemInteractables(Action<bool> action)
    {
        foreach (StoreItem item in storeItems)
        {
            item.SetItemsInteractablesAction -= action;
            item.SetItemsInteractablesAction += action;
        }
    }

    public void SetActive(bool isActive)
    {
        isAllowed = isActive;
        Show();
    }

    public void SetInteractable(bool interactable)
    {
        foreach (StoreItem item in storeItems)
            item.SetInteractable(interactable);
    }

    private void Add(StoreItem item)
    {
        storeItems.Add(item);
        item.OnClick += id => OnItemClick?.Invoke(id);
        item.OnClickAd += id => OnItemClickAd?.Invoke(id);
        item.OnInfoClicked += (popup, id) => OnInfoClick?.Invoke(popup, id);
        if (item is StoreDailyItem daily)
            daily.OnCounterOffEnded += id => OnCounterOffEnded?.Invoke(id);
    }

    private void Show() => SceneObject.SetActive(isAllowed && (hasGoods || isLocked || hint != null));

    private StoreItem? Find(object? itemId) =>
        storeItems.Find(item => item.StoreItemId == Convert.ToString(itemId, CultureInfo.InvariantCulture));
}
