using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The panel of the selected building, with its price, duration and rewards, and buttons to buy, speed up, finish or repair it.</summary>
public sealed class ItemPopUp : Component, INavigateable
{
    /// <summary>Names that are longer would leave no room for the rewards.</summary>
    private const int LONG_NAME = 22;

    /// <summary>Prices that are longer, from 100,000,000 on, would need a second line.</summary>
    private const int LONG_PRICE = 10;

    [SceneData] internal Label title = null!, price = null!, originalPrice = null!;
    [SceneData] internal Image image = null!, currency = null!;

    /// <summary>Shown while the building is cheaper than usual.</summary>
    [SceneData] internal Image saleRibbon = null!;
    [SceneData] internal Label saleText = null!;
    [SceneData] internal PrizePanel prizePanel = null!;

    [SceneData] internal Label time = null!;
    [SceneData] internal Rect timePlace = null!;

    /// <summary>The progress of a growing building, and the time left.</summary>
    [SceneData] internal fillAnimation progressBar = null!;
    [SceneData] internal Label remainingtime = null!;

    [SceneData] internal NamePlate attacker = null!;
    [SceneData] internal Button buyButton = null!, repairButton = null!, finishButton = null!, closeButton = null!;

    /// <summary>Pay with a neighbour's postcard: the first for a repair, the second for faster building.</summary>
    [SceneData] internal Button postcardButton = null!, boostButton = null!;
    [SceneData] internal Label postcardText = null!, boostText = null!;
    [SceneData] internal Image postcardPicture = null!;

    [SceneData] internal Image boostBadge = null!;
    [SceneData] internal Label boostSpeed = null!;

    /// <summary>Raised when the building can be bought, finished or repaired, with whether the player can afford that.</summary>
    public readonly SceneEvent<bool> OnAvailableItem = new(), OnBuildingItem = new(), OnBrokenItem = new();
    public readonly SceneEvent<IslandItem> OnBuyButton = new(), OnFinishButton = new(), OnRepairButton = new(), OnCloseButton = new();
    public readonly SceneEvent<IslandItem> OnPostcardButton = new(), OnBoostButton = new();

    private IPlayerIslandItem? model;

    /// <summary>Raised with the currency and the price when the player can't afford the pressed action.</summary>
    public event Action<string, long>? OnInsufficientFunds;

    /// <summary>Null while the panel is closed.</summary>
    public IslandItem? currentSelectedItem { get; private set; }

    /// <summary>In the tutorial, a building is always finished for the price of one minute, and can't be sped up in any other way.</summary>
    public bool IsInTutorial { get; set; }

    public long Gems
    {
        get;
        set
        {
            field = value;
            UpdateCoins();
        }
    }

    public override void Created()
    {
        base.Created();
        buyButton.OnClick.Add(Pay);
        finishButton.OnClick.Add(Pay);
        repairButton.OnClick.Add(Pay);
        postcardButton.OnClick.Add(() =>
        {
            if (currentSelectedItem is { isBroken: true } item)
                OnPostcardButton.Raise(item);
        });
        boostButton.OnClick.Add(() =>
        {
            if (currentSelectedItem is { isBuilding: true, isBoosted: false } item)
                OnBoostButton.Raise(item);
        });
        closeButton.OnClick.Add(() =>
        {
            if (currentSelectedItem is { } item)
                OnCloseButton.Raise(item);
        });
    }

    /// <summary>Opens the panel for a building that is for sale, growing or broken.</summary>
    public void Render(IPlayerIslandItem model, IslandItem item)
    {
        this.model = model;
        if (currentSelectedItem != item)
            currentSelectedItem?.ResetSelected();
        currentSelectedItem = item;

        (title.Text, title.Style) = (model.Name, title.Style with { Size = model.Name.Length > LONG_NAME ? 34f : 48f });
        image.Picture = item.picture;
        prizePanel.Render(item.isBroken ? model.RepairRewards : model.Rewards);
        time.Text = IslandItem.ReturnTime(model.GetBuildDuration()).ToLowerInvariant();
        ShowAttacker(item.isBroken ? model.Attacker : null);

        // A growing building has given its prize already, with the purchase.
        prizePanel.SceneObject.SetActive(!item.isBuilding);
        progressBar.SceneObject.SetActive(item.isBuilding);
        timePlace.SceneObject.SetActive(item is { isBuilding: false, isBroken: false });
        buyButton.SceneObject.SetActive(item is { isBuilding: false, isBroken: false });
        finishButton.SceneObject.SetActive(item.isBuilding);
        repairButton.SceneObject.SetActive(item.isBroken);
        boostButton.SceneObject.SetActive(item.isBuilding && model.BoostAvailable && !IsInTutorial);
        boostSpeed.Text = $"x{model.BoostSpeed}";
        ShowPostcard();
        ShowProgress();
        UpdateCoins();
    }

    /// <summary>Call this when prices or the player's balances have changed.</summary>
    public void UpdateCoins()
    {
        if (currentSelectedItem is not { } item)
            return;

        Cost cost = FindCost(item);
        currency.Picture = Host.Assets.GetPicture(cost.Currency);
        string amount = Write(cost.Amount);
        (price.Text, price.Style) = (amount, price.Style with { Size = amount.Length > LONG_PRICE ? 46f : 54f });
        originalPrice.Text = Write(cost.Original);
        bool isSale = cost.Amount != cost.Original;
        originalPrice.SceneObject.SetActive(isSale);
        saleRibbon.SceneObject.SetActive(isSale);
        if (isSale)
            saleText.Text = IslandBuildAllButton.WriteSale(cost.Amount, cost.Original);
        (item.isBuilding ? OnBuildingItem : item.isBroken ? OnBrokenItem : OnAvailableItem).Raise(cost.IsAffordable);
    }

    /// <summary>Shows the postcard button if the selected building can be repaired for a postcard.</summary>
    public void ShowPostcard() => postcardButton.SceneObject.SetActive(currentSelectedItem is { isBroken: true, isPromotionFixable: true });

    public void ClearSelection()
    {
        currentSelectedItem?.ResetSelected();
        currentSelectedItem = null;
    }

    /// <summary>Tells at the price where to find more of its currency.</summary>
    public void TellShortage(string currency) =>
        ((Button[])[buyButton, finishButton, repairButton]).First(button => button.SceneObject.IsActive).Tell(Shortages.Describe(currency));

    public void OnNavigation() => closeButton.Click();

    /// <summary>Presses the face of the player who broke the building, which opens their popup.</summary>
    public void VisitAttacker()
    {
        if (attacker.SceneObject.IsActive)
            attacker.face.SceneObject.Get<Button>()?.Click();
    }

    public override void Update(float deltaTime)
    {
        if (currentSelectedItem is { isBuilding: true })
            ShowProgress();
    }

    private static string Write(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Updates the progress, and with it the price for finishing the building, which falls with the remaining time.</summary>
    private void ShowProgress()
    {
        if (currentSelectedItem is not { isBuilding: true } item)
            return;

        progressBar.Set(item.Progress);
        remainingtime.Text = item.TimeText.ToLowerInvariant();
        boostButton.IsInteractable = !item.isBoosted;
        boostBadge.SceneObject.SetActive(item.isBoosted);
        if (price.Text != Write(FindCost(item).Amount))
            UpdateCoins();
    }

    private void ShowAttacker((string Name, string Avatar)? known)
    {
        attacker.SceneObject.SetActive(known != null);
        if (known is var (name, avatar))
            attacker.Render(name, "was here", avatar);
    }

    private Cost FindCost(IslandItem item) => item switch
    {
        { isBuilding: true } => InGems(IsInTutorial ? model!.GetGemFirstPrice() : model!.GetGemPrice()),
        { isBroken: true } => new Cost(Currencies.COINS, model!.RepairPrice, model.OriginalRepairPrice, item.isAvailableForFix),
        _ => new Cost(Currencies.COINS, model!.Price, model.OriginalPrice, item.isAvailable)
    };

    private Cost InGems(long amount) => new(Currencies.GEMS, amount, amount, Gems >= amount);

    private void Pay()
    {
        // The previous tap may have closed the panel.
        if (currentSelectedItem is not { } item)
            return;

        Cost cost = FindCost(item);
        if (cost.IsAffordable)
            (item.isBuilding ? OnFinishButton : item.isBroken ? OnRepairButton : OnBuyButton).Raise(item);
        else
            OnInsufficientFunds?.Invoke(cost.Currency, cost.Amount);
    }

    /// <param name="Original">The price without the current discount.</param>
    private readonly record struct Cost(string Currency, long Amount, long Original, bool IsAffordable);
}
