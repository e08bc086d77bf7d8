using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The season pass's popup, and the claims that are made there.</summary>
public sealed partial class SeasonPassManager
{
    private const string COLLECT_PRIZES_POPUP_ID = "collectPrizes_pass", SOURCE = "seasonPass";
    private const string CLAIMED_REWARDS_POPUP_HEADER_TEXT = "Enjoy Your Rewards";

    /// <summary>Seconds between the first look at the vine and its explanation.</summary>
    private const float INFO_POPUP_DELAY = 0.8f;

    /// <summary>How long a claim may take before the player sees that the game waits for it.</summary>
    private const float GRACE_SECONDS = 0.5f;

    /// <summary>The claimed rewards in the basket, with the calls to the server.</summary>
    private List<(Reward Reward, Task Call)> claims = [];
    private Dictionary<string, long> bankWhenPaid = [];
    private PassPopup? passPopup;

    /// <summary>The last leaf has just grown, so the honey pot is shown next.</summary>
    private bool isBankNew;

    public bool IsRewardClaimFlowActive { get; private set; }

    protected override async Task<PopUp?> RenderPopup()
    {
        Popups popups = Frame.Router.popUps;
        if (!IsAvailable() || await popups.FindAsync(SEASON_PASS) is not PassPopup popup)
            return null;

        SeasonPass pass = Event!;
        passPopup = popup;
        await popups.TryWithLoader(() => popup.Render(Describe(pass)));
        isBankNew = false;
        Frame.Preferences.SetInt(SEEN_LEAVES, Math.Min(pass.GaeBase.Mission, pass.NonBankMilestones));
        popup.WhileOpen(popup.OnClaimRewardClicked, (index, isPremium) => Claim(popup, pass, index, isPremium))
            .WhileOpen(popup.OnActivateButtonClicked, () => GoGold(popup).Forget("Activating the golden season pass"))
            .WhileOpen(popup.OnInfoButtonClicked, () => Explain(pass).Forget("Explaining the season pass"))
            .WhileOpen(popup.OnFirstOpen, () => ExplainUnasked(popup, pass).Forget("Explaining the season pass for the first time"))
            .OnceClosed(() =>
            {
                SendEvent(ANALYTICS_WORLD_EXITED);
                GiveClaimed(pass).Forget("Granting the prizes claimed from the vine");
            });
        SendEvent(ANALYTICS_WORLD_ENTERED);
        return popup;
    }

    private async Task Explain(SeasonPass pass)
    {
        if (await RenderNote(INFO_POPUP_ID, pass) is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    /// <summary>Explains the vine after the player's first look, unless they have left it or are already busy there.</summary>
    private async Task ExplainUnasked(PassPopup vine, SeasonPass pass)
    {
        await Frame.Clock.Delay(INFO_POPUP_DELAY, vine.UntilDestroyed);
        if (vine.SceneObject.IsActiveInScene && Frame.Router.popUps.OpenPopups.LastOrDefault() == vine && !IsPremiumFlowActive && claims.Count == 0)
            await Explain(pass);
    }

    /// <summary>Fills a small popup with the season's pictures.</summary>
    private async Task<PopUp?> RenderNote(string id, SeasonPass? pass)
    {
        PopUp? popup = await Frame.Router.popUps.FindAsync(id);
        if (popup != null)
            await Frame.Router.popUps.TryWithLoader(() => popup.Render(pass?.DynamicImages, titleText: null, buttonText: null, timer: null));
        return popup;
    }

    private PassPopup.PassPopupViewModel Describe(SeasonPass pass)
    {
        MissionHandler bar = pass.GaeBase;
        Mission mission = bar.CurrentMission;
        return new PassPopup.PassPopupViewModel(
            [.. pass.FreeRewards.Select(reward => Describe(pass, reward))], [.. pass.PremiumRewards.Select(reward => Describe(pass, reward))],
            bar.Mission, pass.AreAllMissionsCompleted ? mission.goal : bar.Score, mission.goal,
            pass.GetReward(bar.Mission, isPremium: false) is { } next
                ? Describe(pass, next).Prizes
                : pass.SavedBy(mission, Player.GetLevel()).Where(saved => saved.Value > 0).ToDictionary(saved => saved.Key, saved => (object?)saved.Value),
            pass.GetSecondsRemaining(Player.ServerTime), HasSeenLiveopsPopup(), pass.IsUserPremium,
            new BankViewModel(
                pass.BankTotal, pass.Bank.PayOut(Player.GetCurrency), IsLocked: !pass.IsInBankPhase, IsPremiumLocked: !pass.IsUserPremium, isBankNew),
            FindFace(), Frame.Preferences.GetInt(SEEN_LEAVES), DescribePrice(shop.FindOfferByBundleItemType(PREMIUM_TICKET)), pass.DynamicImages);
    }

    /// <summary>The player's own picture, or that of the character they play with.</summary>
    private string FindFace() => Player.AvatarSource != "" ? Player.AvatarSource
        : characters.FindPlaying(Player)?.cardAssetName ?? "";

    private RewardViewModel Describe(SeasonPass pass, Reward reward) => new(
        Frame.Catalog.ResolvePrizesWithGift(FindPrize(reward), pass.GaeBase.VCMultipliersId, Player.GetLevel()),
        reward.IsClaimed, !pass.IsGrown(reward), reward.IsPremium && !pass.IsUserPremium);

    private CatalogItem FindPrize(Reward reward) => Frame.Catalog.GetValidPrize(reward.Bundle, reward.BackupBundle);

    /// <summary>Claims a reward. The server pays at once, but the game grants all claimed rewards together when the popup is closed.</summary>
    private void Claim(PassPopup popup, SeasonPass pass, int index, bool isPremium)
    {
        if (pass.GetReward(index, isPremium) is not { } reward || !pass.IsClaimable(reward))
            return;

        if (claims.Count == 0)
            bankWhenPaid = Player.virtualCurrency;
        reward.IsClaimed = true;
        claims.Add((reward, Frame.Client.ClaimSeasonPassReward(reward.Id, isPremium)));
        popup.Take(index, isPremium);
        ReportClaim(pass, reward);
    }

    private async Task GiveClaimed(SeasonPass pass)
    {
        if (pass == Event)
            RenderBadge();
        if (claims.Count == 0 || IsRewardClaimFlowActive)
            return;

        IDisposable hold = BeginCollecting();
        try
        {
            List<CatalogItem> prizes = [];
            foreach ((Reward reward, Task call) in claims)
            {
                if (await IsPaid(reward, call))
                    prizes.Add(FindPrize(reward));
            }

            if (prizes.Count > 0)
            {
                await ShowPrizes(prizes, pass, CLAIMED_REWARDS_POPUP_HEADER_TEXT);
                await Frame.Prizes.GrantPrizes(prizes, pass.GaeBase.VCMultipliersId, RewardGainSource.SeasonPass, source: SOURCE);
            }
            await Frame.Prizes.CheckBank(bankWhenPaid);
        }
        finally
        {
            claims = [];
            EndCollecting(hold);
            if (pass == Event)
                RenderBadge();
        }
    }

    /// <summary>Returns whether the server has paid. If not, the reward can be claimed again.</summary>
    private async Task<bool> IsPaid(Reward reward, Task call)
    {
        try
        {
            await Frame.Router.popUps.WithLoader(() => call, GRACE_SECONDS);
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report($"Claiming {reward.Id}", failure);
            reward.IsClaimed = false;
            return false;
        }
    }

    /// <summary>Ends when the player has taken the prizes.</summary>
    private Task ShowPrizes(List<CatalogItem> prizes, SeasonPass pass, string header) =>
        Frame.Router.popUps.Show<RewardClaimPopup>(COLLECT_PRIZES_POPUP_ID, popup => popup.Render(
            DescribePrizes(prizes, pass), dynamicImages: pass.DynamicImages, header: header));

    private Dictionary<string, object?> DescribePrizes(List<CatalogItem> prizes, SeasonPass pass) => PrizeManager.CreatePrizesDictionary(
        prizes, Player.GetLevel(), pass.GaeBase.VCMultipliersId, setValue: true, includeGiftPrizes: false);
}
