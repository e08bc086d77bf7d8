namespace Kestrane.Ombrix;

/// <summary>The mint vine: what comes next on top, all leaves with their prizes to scroll through, and the way to gold below.</summary>
public sealed class PassPopup : PopUp
{
    private const float SECONDS_BETWEEN_LOCKS = 0.09f, SECONDS_TO_FIRST_LEAF = 0.3f;

    /// <summary>At the first time, from the honey pot down to the player.</summary>
    private const float TOUR_SECONDS = 1.8f;

    /// <summary>After a long time away, only the last leaves are seen growing.</summary>
    private const int MOST_UNFOLDING = 4;

    /// <summary>The picture of what is saved up, where it's the only one.</summary>
    private const float SAVED = 96f;

    [SceneData] internal PrizeBar next = null!;
    [SceneData] internal Timer time = null!;
    [SceneData] internal ScrollView scroll = null!;
    [SceneData] internal Vine vine = null!;
    [SceneData] internal Image goldMark = null!;
    [SceneData] internal Basket basket = null!;
    [SceneData] internal Label goldHint = null!, limit = null!;
    [SceneData] internal Rect saved = null!;
    [SceneData] internal fillAnimation bank = null!;
    [SceneData] internal Button activateButton = null!, infoButton = null!;

    /// <summary>With the leaf's index, and whether it is its golden prize.</summary>
    public readonly SceneEvent<int, bool> OnClaimRewardClicked = new();
    public readonly SceneEvent OnActivateButtonClicked = new(), OnInfoButtonClicked = new();

    private PassPopupViewModel? shown;

    public override void Created()
    {
        base.Created();
        activateButton.OnClick.Add(OnActivateButtonClicked.Raise);
        infoButton.OnClick.Add(OnInfoButtonClicked.Raise);
        time.OnTimerFinish.Add(Close);
        for (int i = 0; i < vine.leaves.Count; i++)
        {
            int index = i;
            vine.leaves[i].free.OnClaim.Add(() => OnClaimRewardClicked.Raise(index, false));
            vine.leaves[i].golden.OnClaim.Add(() => OnClaimRewardClicked.Raise(index, true));
        }
    }

    /// <summary>Ends when all is drawn. What has grown since the last time is seen growing as soon as it opens.</summary>
    public async Task Render(PassPopupViewModel pass)
    {
        shown = pass;
        int known = CountKnown(pass);
        basket.Empty();
        ShowGold(pass.IsUserPremium);
        vine.face.ShowFace(pass.Face);
        vine.Stand(known < pass.CurrentMission ? known : pass.Height);
        time.StartTimer(pass.SecondsRemaining);
        ShowSaved(pass.Bank);
        List<Task> drawing = [next.Render(pass.MissionGoal, pass.MissionScore, pass.NextPrize)];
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
            Begin(shown).Forget("Growing the vine");
    }

    /// <summary>It hops into the basket.</summary>
    public void Take(int index, bool isPremium)
    {
        PassLeaf leaf = vine.leaves[index];
        basket.Take(isPremium ? leaf.golden : leaf.free).Forget("Taking a prize from the vine");
    }

    /// <summary>The locks spring from below to above.</summary>
    public async Task TurnGolden()
    {
        int grown = Math.Min(shown!.CurrentMission, vine.leaves.Count);
        ShowGold(isGold: true);
        goldMark.PopIn();
        goldMark.BigJoy().Forget("Celebrating gold");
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
        PassLeaf player = vine.leaves[Math.Clamp(pass.CurrentMission - 1, 0, vine.leaves.Count - 1)];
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
    }

    /// <summary>Side by side, where there are several currencies.</summary>
    private void ShowSaved(BankViewModel bank)
    {
        foreach (Transform shown in saved.Transform.Children.ToArray())
            shown.SceneObject.Destroy();
        foreach ((string code, long amount) in bank.Saved)
        {
            saved.Image(code).Sized(SAVED / bank.Saved.Count, SAVED / bank.Saved.Count);
            saved.Text(Conversion.FormatNumber(amount), Look.BigNumber with { Size = Look.BigNumber.Size / bank.Saved.Count });
        }

        limit.Text = $"Grows to {Conversion.FormatNumber(bank.BankTotal)}";
        this.bank.Set(bank.Saved.Values.Sum(), bank.BankTotal);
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
        goldHint.Text = isGold ? "All golden presents are yours!" : Math.Min(shown!.CurrentMission, vine.leaves.Count) switch
        {
            0 => "A golden present on every leaf!",
            1 => "A golden present is waiting for you",
            int grown => $"{grown} golden presents are waiting for you",
        };
    }

    /// <param name="CurrentMission">So many were completed, leaves and what comes after them.</param>
    /// <param name="NextPrize">At the end of the bar.</param>
    /// <param name="Face">Who climbs the vine.</param>
    /// <param name="SeenLeaves">The player has seen that many grow.</param>
    public sealed record PassPopupViewModel(
        IReadOnlyList<RewardViewModel> FreeRewards, IReadOnlyList<RewardViewModel> PremiumRewards, int CurrentMission, int MissionScore,
        int MissionGoal, IReadOnlyDictionary<string, object?> NextPrize, int SecondsRemaining, bool HasSeenPopup, bool IsUserPremium,
        BankViewModel Bank, string Face, int SeenLeaves)
    {
        /// <summary>Of the vine, in leaves.</summary>
        internal float Height => CurrentMission >= FreeRewards.Count ? FreeRewards.Count : CurrentMission + (float)MissionScore / MissionGoal;
    }
}

/// <summary>What grows beyond the last leaf.</summary>
/// <param name="Saved">By the currency that the player gets for it.</param>
public sealed record BankViewModel(long BankTotal, IReadOnlyDictionary<string, long> Saved);
