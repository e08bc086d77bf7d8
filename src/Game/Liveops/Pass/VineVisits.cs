using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The season pass's popup, and the claims that are made there.</summary>
internal sealed class VineVisits(
    EventFrame frame, SeasonPassManager manager, GoldenTicket ticket, PassPrizes passPrizes, PassReports reports, Characters characters)
{
    private const string INFO_POPUP_ID = "season_pass_InfoPopup";

    /// <summary>The key for the number of leaves that the player has seen growing.</summary>
    private const string SEEN_LEAVES = "SeasonPass_SeenLeaves";
    private const string CLAIMED_REWARDS_POPUP_HEADER_TEXT = "Enjoy Your Rewards";

    /// <summary>Seconds between the first look at the vine and its explanation.</summary>
    private const float INFO_POPUP_DELAY = 0.8f;

    /// <summary>How long a claim may take before the player sees that the game waits for it.</summary>
    private const float GRACE_SECONDS = 0.5f;

    /// <summary>The claimed rewards in the basket, with the calls to the server.</summary>
    private List<(Reward Reward, Task Call)> claims = [];
    private Dictionary<string, long> bankWhenPaid = [];

    /// <summary>Rewards that the server may have paid already, though the player has to claim them again.</summary>
    private readonly HashSet<(string Id, bool IsPremium)> maybePaid = [];
    private PassPopup? last;

    /// <summary>Set when the last leaf has just grown. The next visit then begins at the honey pot.</summary>
    public bool IsBankNew { get; set; }

    /// <summary>The player has claimed prizes that aren't handed out yet.</summary>
    public bool HasClaims => claims.Count > 0;

    /// <summary>The vine that the player looks at; null if they don't.</summary>
    public PassPopup? Open => last is { SceneObject.IsActiveInScene: true } ? last : null;

    public async Task<PopUp?> Render()
    {
        Popups popups = frame.Router.popUps;
        if (!manager.IsAvailable() || await popups.FindAsync(SeasonPassManager.SEASON_PASS) is not PassPopup popup)
            return null;

        SeasonPass pass = manager.Event!;
        last = popup;
        await popups.TryWithLoader(() => popup.Render(Describe(pass)));
        IsBankNew = false;
        frame.Preferences.SetInt(SEEN_LEAVES, Math.Min(pass.GaeBase.Mission, pass.NonBankMilestones));
        popup.WhileOpen(popup.OnClaimRewardClicked, (index, isPremium) => Claim(popup, pass, index, isPremium))
            .WhileOpen(popup.OnActivateButtonClicked, () => ticket.Buy(popup).Forget("Activating the golden season pass"))
            .WhileOpen(popup.OnInfoButtonClicked, () => Explain(pass).Forget("Explaining the season pass"))
            .WhileOpen(popup.OnFirstOpen, () => ExplainUnasked(popup, pass).Forget("Explaining the season pass for the first time"))
            .OnceClosed(() =>
            {
                reports.Send(PassReports.ANALYTICS_WORLD_EXITED);
                GiveClaimed(pass).Forget("Granting the prizes claimed from the vine");
            });
        reports.Send(PassReports.ANALYTICS_WORLD_ENTERED);
        return popup;
    }

    private async Task Explain(SeasonPass pass)
    {
        if (await manager.RenderNote(INFO_POPUP_ID, pass) is { } popup)
            await frame.Router.popUps.Open(popup);
    }

    /// <summary>Explains the vine after the player's first look, unless they have left it or are already busy there.</summary>
    private async Task ExplainUnasked(PassPopup vine, SeasonPass pass)
    {
        await frame.Clock.Delay(INFO_POPUP_DELAY, vine.UntilDestroyed);
        if (vine.SceneObject.IsActiveInScene && frame.Router.popUps.OpenPopups.LastOrDefault() == vine && !ticket.IsUnlocking && !HasClaims)
            await Explain(pass);
    }

    private PassPopup.PassPopupViewModel Describe(SeasonPass pass)
    {
        MissionHandler bar = pass.GaeBase;
        Mission mission = bar.CurrentMission;
        Player player = frame.Player;
        Dictionary<string, long> saved = pass.Bank.PayOut(player.GetCurrency);

        // When no more savings come, the pot is full, whatever it could have held.
        long limit = pass.AreAllMissionsCompleted ? saved.Values.Sum() : pass.BankTotal;
        return new PassPopup.PassPopupViewModel(
            [.. pass.FreeRewards.Select(reward => Describe(pass, reward))], [.. pass.PremiumRewards.Select(reward => Describe(pass, reward))],
            bar.Mission, pass.AreAllMissionsCompleted ? mission.goal : bar.Score, mission.goal,
            pass.AreAllMissionsCompleted ? [] : Describe(
                pass, pass.GetReward(bar.Mission, isPremium: false) is { } next ? passPrizes.Find(next) : frame.Catalog.GetValidPrize(mission)),
            pass.GetSecondsRemaining(player.ServerTime), manager.HasSeenLiveopsPopup(), pass.IsUserPremium,
            new BankViewModel(
                limit, saved, IsLocked: !pass.IsInBankPhase, IsPremiumLocked: !pass.IsUserPremium,
                IsBankNew),
            FindFace(), frame.Preferences.GetInt(SEEN_LEAVES), ticket.Price, pass.DynamicImages,
            pass.AreAllMissionsCompleted, WebColors.Read(pass.TimerTextColor));
    }

    /// <summary>The player's own picture, or that of the character they play with.</summary>
    private string FindFace() => frame.Player.AvatarSource != "" ? frame.Player.AvatarSource
        : characters.FindPlaying(frame.Player)?.cardAssetName ?? "";

    private Dictionary<string, object?> Describe(SeasonPass pass, CatalogItem prize) =>
        frame.Catalog.ResolvePrizesWithGift(prize, pass.GaeBase.VCMultipliersId, frame.Player.GetLevel());

    private RewardViewModel Describe(SeasonPass pass, Reward reward) => new(
        Describe(pass, passPrizes.Find(reward)), reward.IsClaimed, !pass.IsGrown(reward), reward.IsPremium && !pass.IsUserPremium);

    /// <summary>Claims a reward. The server pays at once, but the game grants all claimed rewards together when the popup is closed.</summary>
    private void Claim(PassPopup popup, SeasonPass pass, int index, bool isPremium)
    {
        if (pass.GetReward(index, isPremium) is not { } reward || !pass.IsClaimable(reward))
            return;

        if (claims.Count == 0)
            bankWhenPaid = frame.Player.virtualCurrency;
        reward.IsClaimed = true;
        claims.Add((reward, frame.Client.ClaimSeasonPassReward(reward.Id, isPremium)));
        popup.Take(index, isPremium);
        reports.ReportClaim(pass, reward);
    }

    private async Task GiveClaimed(SeasonPass pass)
    {
        if (pass == manager.Event)
            manager.ShowProgress();
        if (claims.Count == 0 || passPrizes.IsHandingOut)
            return;

        IDisposable hold = passPrizes.Begin();
        try
        {
            List<CatalogItem> prizes = [];
            bool isSecondTry = false;
            foreach ((Reward reward, Task call) in claims)
            {
                if (!await IsPaid(reward, call))
                    continue;

                prizes.Add(passPrizes.Find(reward));
                isSecondTry |= maybePaid.Remove((reward.Id, reward.IsPremium));
            }

            if (prizes.Count > 0)
            {
                if (isSecondTry)
                    await frame.Prizes.HoldBack(passPrizes.Count(prizes, pass));
                await passPrizes.Show(prizes, pass, CLAIMED_REWARDS_POPUP_HEADER_TEXT);
                await passPrizes.Grant(prizes, pass);
            }
            await frame.Prizes.CheckBank(bankWhenPaid);
        }
        finally
        {
            claims = [];
            passPrizes.End(hold);
            if (pass == manager.Event)
                manager.ShowProgress();
        }
    }

    /// <summary>Returns whether the server has paid. If not, the reward can be claimed again.</summary>
    private async Task<bool> IsPaid(Reward reward, Task call)
    {
        try
        {
            await frame.Router.popUps.WithLoader(() => call, GRACE_SECONDS);
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Report($"Claiming {reward.Id}", failure);
            reward.IsClaimed = false;
            if (failure is TolvikException { error: TolvikErrorCode.Unanswered })
                maybePaid.Add((reward.Id, reward.IsPremium));
            return false;
        }
    }
}
