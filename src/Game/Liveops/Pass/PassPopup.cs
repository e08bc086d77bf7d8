namespace Kestrane.Ombrix;

/// <summary>The mint vine: the next prize on top, all leaves with their prizes to scroll through, and the button to go gold below.</summary>
public sealed class PassPopup : PopUp
{
    private const float SECONDS_BETWEEN_LOCKS = 0.09f, SECONDS_TO_FIRST_LEAF = 0.3f;

    /// <summary>The length of the first tour, from the honey pot down to the player.</summary>
    private const float TOUR_SECONDS = 1.8f;

    /// <summary>After a long time away, only this many of the last leaves are seen growing.</summary>
    private const int MOST_UNFOLDING = 4;

    [SceneData] internal PrizeBar next = null!;

    /// <summary>The number of the leaf that the bar leads to.</summary>
    [SceneData] internal Label nextLeaf = null!;

    /// <summary>Stands in place of that number and of the bar's prize when nothing is left to reach.</summary>
    [SceneData] internal Image[] complete = [];
    [SceneData] internal Timer time = null!;
    [SceneData] internal ScrollView scroll = null!;

    /// <summary>Creates a vine with that many leaves, and makes room for it.</summary>
    [SceneData] internal Func<int, Vine> plant = null!;
    [SceneData] internal Image goldMark = null!;
    [SceneData] internal Basket basket = null!;
    [SceneData] internal Label goldHint = null!;
    [SceneData] internal BankProgress bank = null!;
    [SceneData] internal Button activateButton = null!, infoButton = null!;

    [SceneData] internal Component goldPrice = null!;
    [SceneData] internal Image goldCurrency = null!;
    [SceneData] internal Label goldAmount = null!;

    /// <summary>Raised with the leaf's index, and whether its golden prize was claimed.</summary>
    public readonly SceneEvent<int, bool> OnClaimRewardClicked = new();
    public readonly SceneEvent OnActivateButtonClicked = new(), OnInfoButtonClicked = new();

    /// <summary>Raised after the first tour of the vine, from the honey pot down to the player.</summary>
    public readonly SceneEvent OnFirstOpen = new();

    private PassPopupViewModel? shown;

    /// <summary>Null until the first render.</summary>
    internal Vine vine { get; private set; } = null!;

    public override void Created()
    {
        base.Created();
        activateButton.OnClick.Add(OnActivateButtonClicked.Raise);
        infoButton.OnClick.Add(OnInfoButtonClicked.Raise);
        time.OnTimerFinish.Add(Close);
    }

    /// <summary>Ends when everything is drawn. Leaves that are new since the last visit grow as soon as the popup opens.</summary>
    public async Task Render(PassPopupViewModel pass)
    {
        shown = pass;
        if (!vine.Exists() || vine.leaves.Count != pass.FreeRewards.Count)
            Plant(pass.FreeRewards.Count);
        int known = CountKnown(pass);
        basket.Empty();
        ShowGold(pass.IsUserPremium);
        vine.face.ShowFace(pass.Face);
        vine.Stand(known < pass.CurrentMission ? known : pass.Height);
        time.Color = pass.TimeColor;
        time.StartTimer(pass.SecondsRemaining);
        bank.Render(pass.Bank);
        bank.time.StartTimer(pass.SecondsRemaining);
        ShowPrice(pass.GoldPrice);
        nextLeaf.Text = pass.IsComplete ? "" : $"{pass.CurrentMission + 1}";
        foreach (Image tick in complete)
            tick.SceneObject.SetActive(pass.IsComplete);
        List<Task> drawing = [this.ShowPictures(pass.Images), next.Render(pass.MissionGoal, pass.MissionScore, pass.NextPrize)];
        for (int i = 0; i < vine.leaves.Count; i++)
        {
            (PassLeaf leaf, RewardViewModel free, RewardViewModel premium) = (vine.leaves[i], pass.FreeRewards[i], pass.PremiumRewards[i]);
            drawing.Add(leaf.free.Render(free.Prizes));
            drawing.Add(leaf.golden.Render(premium.Prizes));
            leaf.golden.Lock(premium.IsPremiumLocked);
            leaf.Show(i < known, free.IsClaimed, premium.IsClaimed);
        }

        await Task.WhenAll(drawing);
        if (SceneObject.IsActiveInScene)
            await Begin(pass);
    }

    public override void Enabled()
    {
        base.Enabled();
        if (shown != null)
            Begin(shown).Forget("Moving the season pass forward");
    }

    public void Take(int index, bool isPremium)
    {
        PassLeaf leaf = vine.leaves[index];
        basket.Take(isPremium ? leaf.golden : leaf.free).Forget("Taking a prize from the vine");
    }

    /// <summary>Opens the golden locks one after the other, from the bottom up.</summary>
    public async Task TurnGolden()
    {
        int grown = Math.Min(shown!.CurrentMission, vine.leaves.Count);
        ShowGold(isGold: true);
        goldMark.PopIn();
        goldMark.BigJoy().Forget("Celebrating the golden season pass");
        bank.TurnGolden();
        if (vine.leaves.Count == 0)
            return;

        await scroll.ScrollTo(vine.leaves[0], SECONDS_TO_FIRST_LEAF);
        if (grown > 1)
            _ = scroll.ScrollTo(vine.leaves[grown - 1], grown * SECONDS_BETWEEN_LOCKS);
        for (int i = 0; i < vine.leaves.Count; i++)
        {
            PassGift gift = vine.leaves[i].golden;
            gift.Lock(isLocked: false);
            if (i >= grown)
                continue;

            gift.Ripen(i);
            await Clock.GameDelay(SECONDS_BETWEEN_LOCKS, UntilDestroyed);
        }
    }

    public override void SetInteractable(bool isInteractable)
    {
        base.SetInteractable(isInteractable);
        activateButton.IsInteractable = isInteractable;
    }

    private async Task Begin(PassPopupViewModel pass)
    {
        Component player = pass.Bank.ShouldShowBankActivation || vine.leaves.Count == 0
            ? bank : vine.leaves[Math.Clamp(pass.CurrentMission - 1, 0, vine.leaves.Count - 1)];
        if (pass.HasSeenPopup)
            await scroll.ScrollTo(player);
        else
        {
            scroll.Position = Vector2.One;
            await Clock.GameDelay(Gestures.MOMENT_TO_LOOK, UntilDestroyed);
            await scroll.ScrollTo(player, TOUR_SECONDS, Curve.InOutCubic);
        }

        if (CountKnown(pass) < pass.CurrentMission)
        {
            await Clock.GameDelay(Gestures.POP_SECONDS, UntilDestroyed);
            await vine.GrowTo(pass.Height);
        }

        // The popup may have been closed and opened again meanwhile.
        if (!pass.HasSeenPopup && pass == shown && SceneObject.IsActiveInScene)
            OnFirstOpen.Raise();
    }

    /// <summary>Creates a new vine when the season has another number of leaves.</summary>
    private void Plant(int leaves)
    {
        if (vine.Exists())
            vine.SceneObject.Destroy();
        vine = plant(leaves);
        for (int i = 0; i < leaves; i++)
        {
            int index = i;
            vine.leaves[i].free.OnClaim.Add(() => OnClaimRewardClicked.Raise(index, false));
            vine.leaves[i].golden.OnClaim.Add(() => OnClaimRewardClicked.Raise(index, true));
        }
    }

    private void ShowPrice(GoldenPrice? price)
    {
        goldPrice.SceneObject.SetActive(price != null);
        if (price == null)
            return;

        goldAmount.Text = price.Amount;
        goldCurrency.SceneObject.SetActive(price.Currency.Length > 0);
        if (price.Currency.Length > 0)
            goldCurrency.Picture = Host.Assets.GetPicture(price.Currency);
    }

    private int CountKnown(PassPopupViewModel pass)
    {
        int grown = Math.Min(pass.CurrentMission, vine.leaves.Count);
        return Math.Clamp(pass.SeenLeaves, Math.Max(0, grown - MOST_UNFOLDING), grown);
    }

    private void ShowGold(bool isGold)
    {
        activateButton.SceneObject.SetActive(!isGold);
        goldMark.SceneObject.SetActive(isGold);
        goldHint.Text = isGold ? "All golden gifts are yours!" : Math.Min(shown!.CurrentMission, vine.leaves.Count) switch
        {
            0 => "A golden gift on every leaf!",
            1 => "A golden gift is waiting for you",
            int grown => $"{grown} golden gifts are waiting for you",
        };
    }

    /// <param name="CurrentMission">The number of completed missions: leaves, and rounds of the honey pot after them.</param>
    /// <param name="NextPrize">The prize at the end of the bar.</param>
    /// <param name="Face">The picture of the player who climbs the vine.</param>
    /// <param name="SeenLeaves">The number of leaves that the player has already seen growing.</param>
    /// <param name="GoldPrice">Null while gold isn't for sale.</param>
    /// <param name="IsComplete">The last leaf has grown, and the honey pot takes no more.</param>
    public sealed record PassPopupViewModel(
        IReadOnlyList<RewardViewModel> FreeRewards, IReadOnlyList<RewardViewModel> PremiumRewards, int CurrentMission, int MissionScore,
        int MissionGoal, IReadOnlyDictionary<string, object?> NextPrize, int SecondsRemaining, bool HasSeenPopup, bool IsUserPremium,
        BankViewModel Bank, string Face, int SeenLeaves, GoldenPrice? GoldPrice = null, IReadOnlyList<Dictionary<string, object?>>? Images = null,
        bool IsComplete = false, Color? TimeColor = null)
    {
        /// <summary>How far the vine has grown, in leaves.</summary>
        internal float Height => CurrentMission >= FreeRewards.Count ? FreeRewards.Count : CurrentMission + (float)MissionScore / MissionGoal;
    }
}

/// <param name="Currency">The currency's code; empty for real money.</param>
public sealed record GoldenPrice(string Currency, string Amount);
