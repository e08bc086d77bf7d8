using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>All that the store sells, by sections. It tells what was pressed; the shop does the rest.</summary>
public sealed class StorePage : Component
{
    private const float SCROLL_SECONDS = 0.45f;

    [SceneData] internal List<StoreSection> storeSections = [];
    [SceneData] internal ScrollView scrollRect = null!;
    [SceneData] internal CanvasGroup canvasGroup = null!;

    /// <summary>Lies above all sections, and is as large as what an offer puts there.</summary>
    [SceneData] internal Rect offerPlace = null!;
    [SceneData] internal StoreBanner offer = null!;

    /// <summary>Leads to where gems are found.</summary>
    [SceneData] internal Button buildButton = null!;

    /// <summary>The terms for what costs money.</summary>
    [SceneData] internal Component? tosText;

    public readonly SceneEvent OnSaleActive = new(), OnSaleInactive = new();

    /// <summary>With the item's id.</summary>
    public event Action<string>? OnItemClick, OnItemClickAd, OnCounterOffEnded;
    public event Action<string, string>? OnInfoClick;

    public override void Created()
    {
        base.Created();
        foreach (StoreSection section in storeSections)
        {
            section.OnItemClick += id => OnItemClick?.Invoke(id);
            section.OnItemClickAd += id => OnItemClickAd?.Invoke(id);
            section.OnCounterOffEnded += id => OnCounterOffEnded?.Invoke(id);
            section.OnInfoClick += (popup, id) => OnInfoClick?.Invoke(popup, id);
        }

        offer.OnClick += id => OnItemClick?.Invoke(id);
        offer.OnClickAd += id => OnItemClickAd?.Invoke(id);
        offer.OnInfoClicked += (popup, id) => OnInfoClick?.Invoke(popup, id);
        offer.SetItemsInteractablesAction += SetSectionsInteractable;
    }

    /// <param name="iapItem">Nothing where there is none now.</param>
    public void RenderOffer(Dictionary<string, object?>? iapItem)
    {
        offerPlace.SceneObject.SetActive(iapItem != null);
        if (iapItem != null)
            offer.Render(iapItem).Forget("Showing the store's large offer");
    }

    /// <param name="sectionUnlockLevelRequirement">By section; the others are always open.</param>
    /// <param name="showTos">Something costs money.</param>
    public void Render(
        List<Dictionary<string, object?>> shopItems, int playerLevel, IReadOnlyDictionary<string, int> sectionUnlockLevelRequirement, bool showTos)
    {
        tosText?.SceneObject.SetActive(showTos);
        foreach (StoreSection section in storeSections)
        {
            section.Render(
                shopItems.FindAll(item => Convert.ToString(item.GetValueOrDefault("tag_type"), CultureInfo.InvariantCulture) == section.Id),
                playerLevel, sectionUnlockLevelRequirement.GetValueOrDefault(section.Id));
            section.DisableItemInteractables(SetSectionsInteractable);
        }
    }

    public void CheckForSale(IEnumerable<Dictionary<string, object?>> shopItems, bool isTutorial) =>
        (!isTutorial && shopItems.Any(item => (int)item["sale_percent"]! != 0) ? OnSaleActive : OnSaleInactive).Raise();

    public void ItemPurchased(Dictionary<string, object?> iapitem) => storeSections.Exists(section => section.FindItem(iapitem));

    /// <summary>Where that is for sale. Missing while it isn't seen.</summary>
    public Transform? FindPlace(string id) => storeSections.SelectMany(section => section.storeItems).Append(offer)
        .FirstOrDefault(item => item.StoreItemId == id && item.SceneObject.IsActiveInScene)?.Transform;

    public void SetItemInteractable(Dictionary<string, object?> iapitem) =>
        storeSections.Find(section => section.Id == iapitem["tag_type"] as string)?.SetItemInteractable(iapitem["id"]);

    /// <summary>Until it is there, or the player takes hold of the page.</summary>
    public void GoToStoreSection(string id, bool isWithAnimation)
    {
        if (storeSections.Find(section => section.Id == id) is { } section)
            ScrollTo(section, isWithAnimation ? SCROLL_SECONDS : 0f).Forget("Going to a section of the store");
    }

    public void SetSectionsActive(IReadOnlyCollection<string> sectionIds, bool isActive)
    {
        foreach (StoreSection section in storeSections.Where(section => sectionIds.Contains(section.Id)))
            section.SetActive(isActive);
    }

    /// <summary>Some adverts have a place of their own elsewhere.</summary>
    public bool HasSection(string? id) => storeSections.Exists(section => section.Id == id);

    public void SetSectionsInteractable(bool interactable) => canvasGroup.IsInteractable = interactable;

    /// <summary>A page that has just come into view gets its places with the next frame.</summary>
    private async Task ScrollTo(StoreSection section, float seconds)
    {
        await Clock.NextFrame(UntilDestroyed);
        if (section.SceneObject.IsActive)
            await scrollRect.ScrollTo(section, seconds, Curve.InOutCubic);
    }
}
