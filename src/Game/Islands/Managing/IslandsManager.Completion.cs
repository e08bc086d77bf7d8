using Kestrane.Ombrix;
using Kestrane.Rules;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Completes an island, and leads to the next one.</summary>
public sealed partial class IslandsManager
{
    private const string REWARD_POPUP_ID = "islandReward";

    /// <summary>The completed island, until its reward is taken.</summary>
    private Tolvik.Island? prevIsland;
    private string lastFinished = "";
    private Task givingReward = Task.CompletedTask;

    /// <summary>The balances at the completion. Balances that are read later may include the reward already.</summary>
    private Dictionary<string, long> bankWhenCompleted = [];

    /// <summary>The island whose completion was handled. The page may announce an island twice, but the level must rise only once.</summary>
    private Ombrix.Island? completed;

    /// <summary>Raised when all buildings stand, the player has seen them, and the server has accepted them.</summary>
    public event Action? OnIslandComplete;
    public event Action? OnContinueBtnClicked;

    /// <summary>Raised when the new island is visible: before the popups that may follow, and after them.</summary>
    public event Action? OnNewIslandShown, OnIslandFlowCompleted;

    /// <summary>Lets popups open on the new island. Raised only where the settings let the way to the board wait for them.</summary>
    public event Action? OnNewIslandUnlocked;

    /// <summary>Whether the reward of a finished island is due. An island may bring none.</summary>
    public bool IsIslandCompleted() => prevIsland?.Rewards.Count > 0;

    /// <summary>Shows the reward of a finished island, which is credited when the popup closes.</summary>
    public async Task<PopUp?> RenderIslandCompletePopupOnEvent()
    {
        if (await router.popUps.FindAsync(REWARD_POPUP_ID) is not RewardClaimPopup popup)
            return null;

        popup.Render(prevIsland!.Rewards);
        return popup.OnceClosed(() => (givingReward = GrantIslandReward()).Forget("Giving the reward of an island"));
    }

    /// <summary>Completes when the finished island's reward was shown, or has failed.</summary>
    public async Task WaitForReward() => await givingReward.WhenOver();

    /// <summary>Shows the island of the new level.</summary>
    public async Task LevelChanged()
    {
        Page.RemoveCurrentIsland();
        await RenderIslandPage();
    }

    /// <summary>Shows the popups of the new island. Completes when the last one has closed.</summary>
    public async Task LevelChangeComplete()
    {
        OnNewIslandShown.Raise();
        if (StayOnIslandSceneAfterCompletion || waitsForPopups)
            await WaitForPopups();
        OnIslandFlowCompleted.Raise();
    }

    private async Task WaitForPopups()
    {
        if (StayOnIslandSceneAfterCompletion)
            Tab.Select(dummyClick: false);

        Page.SetItemsClickable(false);
        OnNewIslandUnlocked.Raise();
        await router.popUps.WaitForChain(EventType.OnNewIslandUnlocked);
        Page.SetItemsClickable(true);
        if (StayOnIslandSceneAfterCompletion)
            await Page.Enter();
    }

    private void AnnounceCompletion()
    {
        Tab.ShowSpecialBadge();
        SendEvent("island_completed_triggered");
    }

    private async Task CompleteIsland()
    {
        Tab.HideSpecialBadge();
        await WaitForReports();

        // The server may have refused the completion; then the page announces it again later.
        if (Page.currentIsland is not { AllItemsReady: true } island || island == completed)
            return;

        completed = island;
        prevIsland = Island;
        bankWhenCompleted = player.virtualCurrency;

        // Buildings that are bought together don't finish one by one, so the last finished one may belong to an earlier island.
        Island.SendIslandCompleteEvent(Island.FindPlayerItem(lastFinished) ?? Island.PlayerIslandItems[^1]);
        OnIslandComplete.Raise();
    }

    private async Task GrantIslandReward()
    {
        if (prevIsland is not { } island)
            return;

        prevIsland = null;
        player.AddVirtualCurrency(island.Rewards);
        SendEvent("Island_complete_reward_granted",
            extraProperties: island.Rewards.ToDictionary(reward => $"reward_{reward.Key}", reward => Text(reward.Value)));
        await Fly(island.Rewards, null);
        if (player.virtualCurrency != bankWhenCompleted)
            await router.TakeOverBalances(player);
    }

    private async Task Continue()
    {
        await WaitForReports();

        // The reward of the finished island must reach the counters first.
        if (router.popUps.HasEventInStack(EventType.IslandComplete))
        {
            var ended = new TaskCompletionSource();
            router.popUps.ContinueWithAfterEvent(EventType.IslandComplete, ended.SetResult);
            await ended.Task;
            await givingReward;
        }

        if (Page.currentIsland == completed)
            OnContinueBtnClicked.Raise();
    }

    /// <summary>Lets prizes fly to their counters, from a building or from the default place.</summary>
    internal Task Fly(IReadOnlyDictionary<string, long> prizes, Ombrix.IslandItem? from) =>
        router.prizeGranter.GrantPrize(prizes, from == null ? null : Page.GetItemTransform(from));

    /// <summary>Like <see cref="Fly"/>, for the prizes of several buildings, whose energy is shown as briefly as that of one.</summary>
    internal Task FlyTogether(IReadOnlyDictionary<string, long> prizes) => Task.WhenAll(
        Fly(prizes.Where(prize => prize.Key != Currencies.STEPS).ToDictionary(), null),
        router.prizeGranter.GrantPrizeIgnoringEffectLimit(prizes.Where(prize => prize.Key == Currencies.STEPS).ToDictionary()));

    /// <summary>
    /// Like <see cref="Fly"/>, for prizes that the counters already include because the bank was read again: they are subtracted first, and
    /// counted on arrival.
    /// </summary>
    internal Task FlyCounted(IReadOnlyDictionary<string, long> prizes)
    {
        foreach ((string code, long amount) in prizes)
        {
            if (router.prizeGranter.FindGrantablePrize(code)?.counter is { } counter)
                counter.setValue(counter.Value - amount, 0);
        }

        return FlyTogether(prizes);
    }
}
