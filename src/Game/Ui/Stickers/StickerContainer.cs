using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A column of stickers, one for each id. Stickers that aren't needed are hidden, and reused later.</summary>
public sealed class StickerContainer : Component
{
    [SceneData] internal ILayout<Sticker>? template;

    /// <summary>The parent of new stickers, if it isn't the column itself.</summary>
    [SceneData] internal Rect? shelf;

    /// <summary>The stickers from the layout, each with its own id.</summary>
    [SceneData] internal List<Sticker> stickers = [];

    private Dictionary<string, Sticker>? stickerUI;

    /// <summary>Raised with the id, the sticker, and whether it is locked.</summary>
    public event Action<string, Sticker, bool>? OnStickerClick;
    public event Action<Sticker>? OnNewSticker;

    /// <summary>Passed on to stickers that are created later.</summary>
    public Func<string, int>? GetLimitedOfferRemainingPurchase { get; set; }
    public Func<string, int>? GetLimitedOfferSecondsUntilAvailabilityUpdate { get; set; }

    /// <summary>By id. Created on first use, as the column may be filled before it is first shown.</summary>
    private Dictionary<string, Sticker> Known
    {
        get
        {
            if (stickerUI != null)
                return stickerUI;

            foreach (Sticker sticker in stickers)
                sticker.OnClickAction += StickerClick;
            return stickerUI = stickers.ToDictionary(sticker => sticker.Id);
        }
    }

    public override void Created()
    {
        base.Created();
        _ = Known;
    }

    /// <summary>Shows exactly these stickers. A removed one whose popup is open stays until the player closes the popup.</summary>
    public void Render(IReadOnlyList<Dictionary<string, object?>> list, IReadOnlyDictionary<string, PopUp> openPackPopups)
    {
        var wanted = list.Select(IdOf).ToHashSet();
        foreach ((string id, Sticker sticker) in Known.Where(known => !wanted.Contains(known.Key)))
        {
            if (openPackPopups.TryGetValue(id, out PopUp? popup))
                CloseWith(popup, sticker);
            else
                sticker.Close();
        }

        foreach (Dictionary<string, object?> data in list)
            AddSticker(data);
    }

    public Sticker AddSticker(Dictionary<string, object?> data)
    {
        string id = IdOf(data);
        if (Known.TryGetValue(id, out Sticker? known))
        {
            known.Render(data);
            return known;
        }

        Sticker sticker = (shelf ?? Rect).Add(template ?? throw new InvalidOperationException($"{SceneObject.Name} has no template for {id}"));
        Known.Add(id, sticker);
        sticker.OnClickAction += StickerClick;
        sticker.GetLimitedOfferRemainingPurchase = GetLimitedOfferRemainingPurchase;
        sticker.GetLimitedOfferSecondsUntilAvailabilityUpdate = GetLimitedOfferSecondsUntilAvailabilityUpdate;
        sticker.Render(data);
        OnNewSticker.Raise(sticker);
        return sticker;
    }

    /// <summary>Adds a sticker that has its place elsewhere on the screen.</summary>
    public void Adopt(Sticker sticker)
    {
        Known.Add(sticker.Id, sticker);
        sticker.OnClickAction += StickerClick;
    }

    public void SetActive(Dictionary<string, object?> data, bool isActive) => FindStickerItem(IdOf(data))?.SetActive(isActive);

    public void Hide()
    {
        foreach (Sticker sticker in Known.Values)
            sticker.Close();
    }

    public Sticker? FindStickerItem(string id) => Known.GetValueOrDefault(id);

    public List<Sticker> GetStickers() => [.. Known.Values];

    internal int CountShown()
    {
        int shown = 0;
        foreach (Sticker sticker in Known.Values)
            shown += sticker.SceneObject.IsActive ? 1 : 0;
        return shown;
    }

    public void TriggerInteractable(bool isInteractable)
    {
        foreach (Sticker sticker in Known.Values)
            sticker.SetInteractable(isInteractable);
    }

    private static string IdOf(Dictionary<string, object?> data) => Convert.ToString(data["id"], CultureInfo.InvariantCulture) ?? "";

    private static void CloseWith(PopUp popup, Sticker sticker)
    {
        void Close(bool isClosedByPlayer)
        {
            if (!isClosedByPlayer)
                return;

            popup.OnDeactivateClose -= Close;
            sticker.Close();
        }
        popup.OnDeactivateClose += Close;
    }

    private void StickerClick(string id, Sticker sticker, bool isLocked) => OnStickerClick?.Invoke(id, sticker, isLocked);
}
