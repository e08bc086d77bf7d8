using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

public sealed class InvitePopup : PopUp, IInviteHandler
{
    [SceneData] internal GaeBar bar = null!;
    [SceneData] internal Button generalInviteButton = null!, infoButton = null!;

    /// <summary>Null on platforms without a messenger app.</summary>
    [SceneData] internal Button? messengerInviteButton;

    /// <summary>The parent of the gifts, which are created as needed.</summary>
    [SceneData] internal Rect gifts = null!;
    [SceneData] internal ILayout<DailyGift> giftLayout = null!;

    [SceneData] internal Label roundText = null!;

    /// <summary>The prize that is granted with the last reward of a round.</summary>
    [SceneData] internal PrizePanel grandPrize = null!;
    [SceneData] internal float startProgressionDelay, barPrizeClaimedDelay;

    /// <summary>Raised before and after the progress advances, and when the reward can be granted.</summary>
    public readonly SceneEvent OnBeginPrizeUpdate = new(), OnEndPrizeUpdate = new(), OnReceiveBarPrize = new();
    public readonly SceneEvent OnInfoButtonTapped = new();

    /// <summary>The most gifts that fit. Of a longer round, only the part with the next reward is shown.</summary>
    private const int MOST_GIFTS = 10;

    internal readonly List<DailyGift> rewardItems = [];

    private DailyGift? next;

    public event Action<string>? OnGeneralInviteButtonClicked, OnMessengerInviteButtonClicked;

    public string InviteHandlerId => id;

    public override void Created()
    {
        base.Created();
        generalInviteButton.OnClick.Add(() => OnGeneralInviteButtonClicked.Raise("invite_popup_general_invite"));
        messengerInviteButton?.OnClick.Add(() => OnMessengerInviteButtonClicked.Raise("invite_popup_messenger_invite"));
        infoButton.OnClick.Add(OnInfoButtonTapped.Raise);
    }

    public void OnMessengerInstalled(bool isMessengerInstalled) => messengerInviteButton?.SceneObject.SetActive(isMessengerInstalled);

    /// <param name="next">The reward for the next friend.</param>
    /// <param name="progress">The number of rewards that the player has collected in this round.</param>
    /// <param name="baseStart">The number of rewards in earlier rounds.</param>
    /// <param name="roundSize">The number of friends in a round.</param>
    /// <param name="isStepAhead">A friend has earned a reward: the progress advances by one when the popup opens.</param>
    public async Task Render(
        IReadOnlyList<InviteRewardItem> rewards, InviteRewardItem next, InviteRewardItem? grandPrize, int progress, int baseStart, int roundSize,
        bool isStepAhead)
    {
        roundText.Text = roundSize == 1 ? "1 friend" : $"{roundSize} friends";
        rewards = [.. rewards.Chunk(MOST_GIFTS).First(part => part[^1].RewardCounter >= next.RewardCounter)];
        while (rewardItems.Count < rewards.Count)
            rewardItems.Add(gifts.Add(giftLayout));
        for (int i = 0; i < rewardItems.Count; i++)
        {
            rewardItems[i].SceneObject.SetActive(i < rewards.Count);
            if (i >= rewards.Count)
                continue;

            rewardItems[i].dayid = rewards[i].RewardCounter;
            rewardItems[i].Render(rewards[i].Prizes, next.RewardCounter);
            if (rewards[i].RewardCounter == next.RewardCounter)
                rewardItems[i].OnCurrentDay.Raise();
        }

        this.next = isStepAhead ? rewardItems.Find(gift => gift.dayid == next.RewardCounter) : null;
        await Task.WhenAll(
            this.grandPrize.Render(grandPrize?.Prizes ?? []),
            bar.Render(
                new Dictionary<string, object?>
                {
                    ["currentMission"] = new Dictionary<string, object?> { ["goal"] = baseStart + next.RewardCounter },
                    ["prizes"] = next.Prizes
                },
                baseStart + progress, timer: null, isReloaded: false, isWithDelay: false, isLock: false));
        if (SceneObject.IsActiveInScene)
            GoOn();
    }

    public override void Enabled()
    {
        base.Enabled();
        GoOn();
    }

    private void GoOn()
    {
        if (next != null)
            IncreaseBarValue(next).Forget("Showing the reward for a friend");
        next = null;
    }

    private async Task IncreaseBarValue(DailyGift reached)
    {
        await Clock.Delay(startProgressionDelay, UntilDestroyed);
        if (!SceneObject.IsActive)
            return;

        OnBeginPrizeUpdate.Raise();
        await bar.FillToStop(1, isEnd: true);
        await reached.ShowUnlocking();
        reached.Lock(isLocked: false);
        OnEndPrizeUpdate.Raise();
        await Clock.Delay(barPrizeClaimedDelay, UntilDestroyed);

        // The player may have closed the popup meanwhile.
        if (SceneObject.IsActive)
            OnReceiveBarPrize.Raise();
    }
}
