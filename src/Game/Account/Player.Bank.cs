using System.Globalization;
using static Kestrane.Currencies;

namespace Kestrane.Tolvik;

/// <summary>The bank: amounts by currency code. Amounts can go below zero, so check the balance before spending.</summary>
public sealed partial class Player
{
    private bool isLiteMode;

    public SceneEvent<int> OnStepsChanged { get; } = new();
    public SceneEvent OnCoinsChanged { get; } = new();
    public SceneEvent OnGemsChanged { get; } = new();
    public SceneEvent OnStarsChanged { get; } = new();

    public event Action<string, bool>? OnMesChanged;
    public event Action<string, long>? OnBlueStarChanged;

    /// <summary>Raised once before currencies are added.</summary>
    public event Action? OnAddingVC;

    /// <summary>Raised with a currency's change, after the currency's own event: positive when added, negative when taken.</summary>
    public event Action<string, long>? OnVcUpdated;

    /// <summary>The bank was read from the server again: any amount may have changed.</summary>
    public event Action? OnBankRead;

    /// <summary>The bank should have been read from the server again, but the request failed.</summary>
    public event Action? OnBankUnread;

    public event Action<bool, long>? OnRocketChanged;
    public event Action<bool, long>? OnTrailSpinTokensChanged;
    public event Action<bool, long>? OnDiceSpinTokensChanged;
    public event Action<bool, long>? OnPartnersSpinTokensChanged;
    public event Action<bool, long>? OnAnimalTokensChanged;

    public event Action? OnPurchaseStatisticUpdated;
    public event Action? OnStepsStatisticUpdated;

    /// <summary>The bank itself. Loading replaces this dictionary, so don't keep a reference.</summary>
    public Dictionary<string, long> virtualCurrency { get; private set; } = [];

    /// <summary>Amounts in the bank that a popup has yet to tell the player of. Counters leave them out until then.</summary>
    public IReadOnlyDictionary<string, long> Untold { get; set; } = new Dictionary<string, long>();

    /// <summary>The bank as counters show it. The last steps stay visible: without any, nobody builds the bridge that brings the popup.</summary>
    public Dictionary<string, long> ShownCurrency
    {
        get
        {
            Dictionary<string, long> shown = virtualCurrency.ToDictionary(
                amount => amount.Key, amount => amount.Value - Math.Clamp(Untold.GetValueOrDefault(amount.Key), 0, Math.Max(0, amount.Value)));
            if (shown.GetValueOrDefault(STEPS) == 0)
                shown[STEPS] = GetCurrency(STEPS);
            return shown;
        }
    }

    /// <summary>What the player still needs for a price, by the amount that the counter shows. 0 when the bank pays it.</summary>
    public long FindMissing(string code, long price) =>
        GetCurrency(code) >= price ? 0 : price - ShownCurrency.GetValueOrDefault(code);

    public bool IsInLiteMode => isLiteMode;

    private string CurrentStepsCurrency => isLiteMode ? LITE_STEPS : STEPS;

    /// <summary>0 for a currency that the bank doesn't have. The getters with names throw then.</summary>
    public long GetCurrency(string code) => virtualCurrency.GetValueOrDefault(code);
    public long GetCoins() => virtualCurrency[COINS];
    public long GetGems() => virtualCurrency[GEMS];
    public long GetStars() => virtualCurrency[STARS];
    public long GetBlueStars() => virtualCurrency[BLUE_STARS];
    public long GetShields() => virtualCurrency[SHIELDS];
    public long GetSteps() => virtualCurrency[CurrentStepsCurrency];
    public long GetRocketCurrency() => virtualCurrency[ROCKETS];
    public long GetTrailSpinTokens() => virtualCurrency[TRAIL_SPINS];
    public long GetPartnersSpinTokens() => virtualCurrency[PARTNERS_SPINS];
    public long GetDiceSpinTokens() => virtualCurrency[DICE_THROWS];

    public void AddVirtualCurrency(IReadOnlyDictionary<string, long> amounts)
    {
        OnAddingVC.Raise();

        foreach ((string code, long amount) in amounts)
        {
            virtualCurrency[code] = virtualCurrency[code] + amount;
            Announce(code, true, amount);
        }
    }

    public void ReduceVirtualCurrency(IReadOnlyDictionary<string, long> amounts)
    {
        foreach ((string code, long amount) in amounts)
            Take(code, amount);
    }

    /// <summary>Removes prizes that the server has paid already, until the player has seen them. Nothing is spent, so no mission counts it.</summary>
    public void HoldBack(IReadOnlyDictionary<string, long> paid)
    {
        foreach ((string code, long amount) in paid)
        {
            virtualCurrency[code] -= amount;

            // Listeners take a negative change for a turn, which counts for the day's report and ends the choice of the first bet.
            if (code == STEPS)
                OnStepsChanged.Raise(0);
            else
                Tell(code, isAdded: false, amount);
        }
    }

    public void GiveCoins(long amount)
    {
        virtualCurrency[COINS] += amount;
        OnCoinsChanged.Raise();
    }

    public void ReduceCoins(long amount)
    {
        virtualCurrency[COINS] -= amount;
        OnCoinsChanged.Raise();
    }

    /// <summary>Adds ordinary steps, even in lite mode, which has steps of its own.</summary>
    public void GiveSteps(long amount)
    {
        virtualCurrency[STEPS] += amount;
        OnStepsChanged.Raise((int)amount);
    }

    public void ReduceShield(int amount) => virtualCurrency[SHIELDS] -= amount;
    public void ReduceRockets(int amount) => virtualCurrency[ROCKETS] -= amount;
    public void ReduceShovels(int amount) => virtualCurrency[SHOVELS] -= amount;

    /// <summary>Counts the turn and takes the bet. The server learns of both from the turn's request.</summary>
    public Task PlaceTurn(int bet)
    {
        try
        {
            statistics["steps"]++;
            OnStepsStatisticUpdated.Raise();
            virtualCurrency[CurrentStepsCurrency] -= bet;
            OnStepsChanged.Raise(-bet);
            return Task.CompletedTask;
        }
        catch (Exception failure)
        {
            return Task.FromException(failure);
        }
    }

    /// <summary>Applies a purchase that succeeded, with the first entry of its price.</summary>
    public void OnPurchaseShop(KeyValuePair<string, long> cost, string paymentMethod)
    {
        if (cost.Key != REAL_MONEY)
        {
            Take(cost.Key, cost.Value);
            return;
        }

        int price = (int)cost.Value;
        TimeSpan accountAge = GetAccountAge();

        CountPurchase("Purchases", 1);
        if (accountAge.TotalHours < 24)
            CountPurchase("total_purchase_1", price);
        if (accountAge.TotalDays < 60)
            CountPurchase("total_purchase_60", price);
        if (paymentMethod == PaymentMethods.WEB_SHOP)
            CountPurchase("total_purchase_dtc", price);
        CountPurchase("total_purchase", price);
        OnPurchaseStatisticUpdated.Raise();
    }

    public void OnPurchaseIslandItem(IslandPurchase item)
    {
        ReduceVirtualCurrency(item.Price);
        AddVirtualCurrency(item.Rewards);
    }

    public void OnPurchaseIslandItemFailed(IslandPurchase item)
    {
        AddVirtualCurrency(item.Price);
        ReduceVirtualCurrency(item.Rewards);
    }

    public void EnterLiteMode(long steps)
    {
        isLiteMode = true;
        virtualCurrency[LITE_STEPS] = steps;
    }

    public void ExitLiteMode() => isLiteMode = false;

    private void Take(string code, long amount)
    {
        virtualCurrency[code] = virtualCurrency[code] - amount;
        Announce(code, false, amount);
    }

    private void CountPurchase(string statistic, int amount) =>
        statistics[statistic] = statistics.GetValueOrDefault(statistic) + amount;

    public TimeSpan GetAccountAge()
    {
        var created = DateTimeOffset.Parse(
            userAccountInfo["Created"], CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);
        return host.Clock.Provider.GetUtcNow() - created;
    }

    private void Announce(string code, bool isAdded, long amount)
    {
        Tell(code, isAdded, amount);
        OnVcUpdated.Raise(code, isAdded ? amount : -amount);
    }

    private void Tell(string code, bool isAdded, long amount)
    {
        switch (code)
        {
            case STEPS: OnStepsChanged.Raise((int)(isAdded ? amount : -amount)); break;
            case COINS: OnCoinsChanged.Raise(); break;
            case GEMS: OnGemsChanged.Raise(); break;
            case STARS: OnStarsChanged.Raise(); break;
            case BLUE_STARS: OnBlueStarChanged.Raise(code, amount); break;
            case ROCKETS: OnRocketChanged.Raise(isAdded, amount); break;
            case TRAIL_SPINS: OnTrailSpinTokensChanged.Raise(isAdded, amount); break;
            case DICE_THROWS: OnDiceSpinTokensChanged.Raise(isAdded, amount); break;
            case PARTNERS_SPINS: OnPartnersSpinTokensChanged.Raise(isAdded, amount); break;
            case ANIMAL_TOKENS: OnAnimalTokensChanged.Raise(isAdded, amount); break;
            case MARKET_A or MARKET_B or MARKET_C or MARKET_D or MARKET_E or MARKET_F: OnMesChanged.Raise(code, isAdded); break;
        }
    }
}
