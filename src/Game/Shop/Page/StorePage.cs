using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The store's page, with its sections. It only raises events for presses; the shop does the rest.</summary>
public sealed class StorePage : Component
{
    private const float SCROLL_SECONDS = 0.45f;

    [SceneData] internal List<StoreSection> storeSections = [];
    [SceneData] internal ScrollView scrollRect = null!;
    [SceneData] internal CanvasGroup canvasGroup = null!;

    /// <summary>The place above all sections. Its size follows the offer in it.</summary>
    [SceneData] internal Rect offerPlace = null!;
    [SceneData] internal StoreBanner offer = null!;

    /// <summary>Leads to the board, where gems can be found.</summary>
    [SceneData] internal Button buildButton = null!;

    /// <summary>The terms of sale, shown when something costs money.</summary>
    [SceneData] internal Component? tosText;

    public readonly SceneEvent OnSaleActive = new(), OnSaleInactive = new();

    private EarlyPurchase early = null!;

    public event Action<string>? OnItemClick, OnItemClickAd, OnCounterOffEnded;
    public event Action<string, string>? OnInfoClick;

    public override void Created()
    {
        base.Created();
        early = this.With<EarlyPurchase>();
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

    /// <param name="iapItem">Null when there is no offer.</param>
    public void RenderOffer(Dictionary<string, object?>? iapItem)
    {
        offerPlace.SceneObject.SetActive(iapItem != null);
        if (iapItem != null)
            offer.Render(iapItem).Forget("Showing the store's large offer");
    }

    /// <param name="sectionUnlockLevelRequirement">The level from which each section is open. Sections without an entry are always open.</param>
    /// <param name="showTos">True when something costs money.</param>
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

    /// <summary>The place where the item is shown. Null while it isn't visible.</summary>
    public Transform? FindPlace(string id) => FindShown(id)?.Transform;

    /// <summary>Says at the item's price why it wasn't bought.</summary>
    public void Tell(string id, string words) => FindShown(id)?.clickButton?.Tell(words);

    public void SetItemInteractable(Dictionary<string, object?> iapitem) =>
        storeSections.Find(section => section.Id == iapitem["tag_type"] as string)?.SetItemInteractable(iapitem["id"]);

    public void GoToTop() => scrollRect.Position = Vector2.UnitY;

    /// <summary>Scrolls to a section, unless the player starts to drag the page.</summary>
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

    /// <summary>Some items that are paid by watching an advert are shown elsewhere.</summary>
    public bool HasSection(string? id) => storeSections.Exists(section => section.Id == id);

    public void SetSectionsInteractable(bool interactable)
    {
        canvasGroup.IsInteractable = interactable;
        if (interactable)
            early.End();
    }

    private StoreItem? FindShown(string id) => storeSections.SelectMany(section => section.storeItems).Append(offer)
        .FirstOrDefault(item => item.StoreItemId == id && item.SceneObject.IsActiveInScene);

    /// <summary>A page that has just been shown is laid out in the next frame, so this waits for it.</summary>
    private async Task ScrollTo(StoreSection section, float seconds)
    {
        await Clock.NextFrame(UntilDestroyed);
        if (section.SceneObject.IsActive)
            await scrollRect.ScrollTo(section, seconds, Curve.InOutCubic);
    }
}
