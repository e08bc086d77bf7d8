using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Goods of one kind, the cheapest first.</summary>
public sealed class StoreSection : Component
{
    /// <summary>As many as were ever needed.</summary>
    [SceneData] internal List<StoreItem> storeItems = [];

    /// <summary>Makes room for one more.</summary>
    [SceneData] internal Func<StoreItem> add = null!;

    /// <summary>The first tag of what is sold here.</summary>
    [SceneData] internal string id = "";
    [SceneData] internal Interactable? storeSectionLock;
    [SceneData] internal Rect shelf = null!;

    /// <summary>Seen while nothing is sold here.</summary>
    [SceneData] internal Component? hint;

    /// <summary>So many things lie on its shelves.</summary>
    public readonly SceneEvent<int> OnStocked = new();

    private bool isAllowed = true, hasGoods, isLocked;

    public event Action<string>? OnItemClick, OnItemClickAd, OnCounterOffEnded;
    public event Action<string, string>? OnInfoClick;

    public string Id => id;

    /// <summary>Nothing is sold here to players below it.</summary>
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

            // Larger amounts are cheaper.
            storeItems[i].best?.SceneObject.SetActive(i > 0 && i == goods.Length - 1 && goods[i]["is_free"] is false && goods[i]["is_ad"] is false);
        }

        hasGoods = goods.Length > 0;
        hint?.SceneObject.SetActive(!hasGoods && !isLocked);
        storeSectionLock?.Lock(isLocked);
        Show();
    }

    /// <summary>It was bought. False when it isn't here, or nothing that runs out.</summary>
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

    /// <summary>The action takes all of the page out of reach when a purchase begins here.</summary>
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
