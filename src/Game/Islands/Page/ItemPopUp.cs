using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The panel of the building that is selected: what it costs, what it gives, and the button to buy or to repair it.</summary>
public sealed class ItemPopUp : Component, INavigateable
{
    [SceneData] internal Label title = null!, price = null!, originalPrice = null!;
    [SceneData] internal Image image = null!;
    [SceneData] internal PrizePanel prizePanel = null!;

    /// <summary>Who has broken it.</summary>
    [SceneData] internal NamePlate attacker = null!;
    [SceneData] internal Button buyButton = null!, repairButton = null!, closeButton = null!;

    /// <summary>Repairs it for a look at a neighbour's postcard.</summary>
    [SceneData] internal Button postcardButton = null!;
    [SceneData] internal Label postcardText = null!;

    /// <summary>It can be bought or repaired; with true if the coins are there.</summary>
    public readonly SceneEvent<bool> OnAvailableItem = new(), OnBrokenItem = new();
    public readonly SceneEvent<IslandItem> OnBuyButton = new(), OnRepairButton = new(), OnPostcardButton = new(), OnCloseButton = new();

    private IPlayerIslandItem? model;

    /// <summary>Coins that are missing for what was pressed.</summary>
    public event Action<long>? OnInsufficientFunds;

    /// <summary>Missing while the panel is closed.</summary>
    public IslandItem? currentSelectedItem { get; private set; }

    /// <summary>A postcard has come that pays a repair.</summary>
    public bool HasPostcard
    {
        get;
        set
        {
            field = value;
            ShowPostcard();
        }
    }

    public override void Created()
    {
        base.Created();
        buyButton.OnClick.Add(() => Act(isRepair: false));
        repairButton.OnClick.Add(() => Act(isRepair: true));
        postcardButton.OnClick.Add(() =>
        {
            if (currentSelectedItem is { isBroken: true } item)
                OnPostcardButton.Raise(item);
        });
        closeButton.OnClick.Add(() =>
        {
            if (currentSelectedItem is { } item)
                OnCloseButton.Raise(item);
        });
    }

    /// <summary>For a building that is for sale or broken.</summary>
    public void Render(IPlayerIslandItem model, IslandItem item)
    {
        this.model = model;
        if (currentSelectedItem != item)
            currentSelectedItem?.ResetSelected();
        currentSelectedItem = item;

        title.Text = model.Name;
        image.Picture = item.picture;
        prizePanel.Render(item.isBroken ? model.RepairRewards : model.Rewards);
        ShowAttacker(item.isBroken ? model.Attacker : null);
        buyButton.SceneObject.SetActive(!item.isBroken);
        repairButton.SceneObject.SetActive(item.isBroken);
        ShowPostcard();
        UpdateCoins();
    }

    /// <summary>Prices or the player's coins have changed.</summary>
    public void UpdateCoins()
    {
        if (currentSelectedItem is not { } item)
            return;

        (long now, long original) = item.isBroken ? (model!.RepairPrice, model.OriginalRepairPrice) : (model!.Price, model.OriginalPrice);
        price.Text = Write(now);
        originalPrice.Text = Write(original);
        originalPrice.SceneObject.SetActive(now != original);
        if (item.isBroken)
            OnBrokenItem.Raise(item.isAvailableForFix);
        else
            OnAvailableItem.Raise(item.isAvailable);
    }

    public void ClearSelection()
    {
        currentSelectedItem?.ResetSelected();
        currentSelectedItem = null;
    }

    public void OnNavigation() => closeButton.Click();

    private static string Write(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    private void ShowPostcard() => postcardButton.SceneObject.SetActive(HasPostcard && currentSelectedItem is { isBroken: true });

    private void ShowAttacker((string Name, string Avatar)? known)
    {
        attacker.SceneObject.SetActive(known != null);
        if (known is var (name, avatar))
            attacker.Render(name, "was here", avatar);
    }

    private void Act(bool isRepair)
    {
        // Closed by the tap before this one.
        if (currentSelectedItem is not { } item)
            return;

        if (isRepair ? item.isAvailableForFix : item.isAvailable)
            (isRepair ? OnRepairButton : OnBuyButton).Raise(item);
        else
            OnInsufficientFunds.Raise(isRepair ? model!.RepairPrice : model!.Price);
    }
}
