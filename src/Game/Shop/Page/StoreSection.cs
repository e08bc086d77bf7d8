using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Goods of one kind, the cheapest first.</summary>
public sealed class StoreSection : Component
{
    [SceneData] internal List<StoreItem> storeItems = [];

    /// <summary>The first tag of what is sold here.</summary>
    [SceneData] internal string id = "";
    [SceneData] internal Interactable? storeSectionLock;
    [SceneData] internal Rect shelf = null!;

    /// <summary>Seen while nothing is sold here.</summary>
    [SceneData] internal Component? hint;

    private bool isAllowed = true, hasGoods;

    public event Action<string>? OnItemClick, OnItemClickAd, OnCounterOffEnded;
    public event Action<string, string>? OnInfoClick;

    public string Id => id;

    public override void Created()
    {
        base.Created();
        foreach (StoreItem item in storeItems)
        {
            item.OnClick += id => OnItemClick?.Invoke(id);
            item.OnClickAd += id => OnItemClickAd?.Invoke(id);
            item.OnInfoClicked += (popup, id) => OnInfoClick?.Invoke(popup, id);
            if (item is StoreDailyItem daily)
                daily.OnCounterOffEnded += id => OnCounterOffEnded?.Invoke(id);
        }
    }

    public void Render(List<Dictionary<string, object?>> list, int playerLevel, int unlockLevel)
    {
        Dictionary<string, object?>[] goods = [.. list.OrderBy(item => ((IReadOnlyDictionary<string, long>)item["virtual_currency"]!).First().Value)];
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
        hint?.SceneObject.SetActive(!hasGoods);
        storeSectionLock?.Lock(playerLevel < unlockLevel);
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

    private void Show() => SceneObject.SetActive(isAllowed && (hasGoods || hint != null));

    private StoreItem? Find(object? itemId) =>
        storeItems.Find(item => item.StoreItemId == Convert.ToString(itemId, CultureInfo.InvariantCulture));
}
