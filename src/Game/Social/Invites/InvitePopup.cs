using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>What friends bring the player, one after the other, and a button to invite them.</summary>
public sealed class InvitePopup : PopUp, IInviteHandler
{
    [SceneData] internal GaeBar bar = null!;
    [SceneData] internal Button generalInviteButton = null!, infoButton = null!;

    /// <summary>Missing where no such app can be.</summary>
    [SceneData] internal Button? messengerInviteButton;

    /// <summary>Where gifts along the way are put, as many as there are.</summary>
    [SceneData] internal Rect gifts = null!;
    [SceneData] internal ILayout<DailyGift> giftLayout = null!;

    /// <summary>How many friends a round has.</summary>
    [SceneData] internal Label roundText = null!;

    /// <summary>What comes on top of the last one.</summary>
    [SceneData] internal PrizePanel grandPrize = null!;
    [SceneData] internal float startProgressionDelay, barPrizeClaimedDelay;

    /// <summary>Around the way's next step. After it, the prize can be given.</summary>
    public readonly SceneEvent OnBeginPrizeUpdate = new(), OnEndPrizeUpdate = new(), OnReceiveBarPrize = new();
    public readonly SceneEvent OnInfoButtonTapped = new();

    /// <summary>There is room for so many; of a longer round, those around the next one are seen.</summary>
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

    /// <param name="next">What the next friend brings.</param>
    /// <param name="progress">Rewards of this round that the player has.</param>
    /// <param name="baseStart">Those of earlier rounds.</param>
    /// <param name="roundSize">So many friends are one.</param>
    /// <param name="isStepAhead">One more friend has come far enough: the player sees it as soon as the popup is open.</param>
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
            IncreaseBarValue(next).Forget("Showing what a friend has brought");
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

        // She may have closed it herself.
        if (SceneObject.IsActive)
            OnReceiveBarPrize.Raise();
    }
}
