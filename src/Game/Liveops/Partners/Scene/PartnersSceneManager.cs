using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>One visit to the houses: the player sees all of them, builds at one after the other, and takes home what that has brought.</summary>
internal sealed class PartnersSceneManager : SceneVisit<PartnersCanvas>
{
    private const string EXPLAINED = "PartnersExplained", COMPLETE_POPUP_ID = "partnersCompletePopup";

    private readonly PartnersEventsManager partners;
    private readonly Characters characters;
    private readonly PartnersTurns turns;

    private Partners run = null!;
    private Dictionary<string, long> bankAtStart = [];

    /// <summary>They have come while the player was at a house, and are shown when she is back.</summary>
    private readonly HashSet<string> settled = [];

    public PartnersSceneManager(EventFrame frame, PartnersEventsManager partners, TitleData titleData, Characters characters) : base(frame)
    {
        (this.partners, this.characters) = (partners, characters);
        turns = new PartnersTurns(frame, titleData, partners, this);
    }

    public override string SceneId => "Minigame-Partners";
    protected override IReadOnlyList<Dictionary<string, object?>>? Images => partners.Images;

    protected override bool CanPlayOn => Frame.Player.GetPartnersSpinTokens() > 0 && run.Scores.PartnerUserIds.Any(partner => !run.IsBuilt(partner));

    private string Animal => characters.FindPlayingModel(Frame.Player);

    /// <summary>Ends when the player is back, or there was no way in.</summary>
    public async Task Visit()
    {
        run = partners.Event!;
        settled.Clear();
        try
        {
            await Stay();
        }
        finally
        {
            turns.EndVisit();
            partners.ShowCurrencyAt(null);
            run.QuitMiniGame().Forget("Quitting the houses");
        }
    }

    /// <summary>For reports.</summary>
    /// <param name="milestoneLocation">That which is meant; otherwise the next one.</param>
    public IEnumerable<(string Key, object? Value)> GetMiniGameState(int? milestoneLocation) =>
        turns.FocusedPartnerUserId is { } partner ? turns.GetMiniGameState(partner, milestoneLocation) : [];

    public IEnumerable<(string Key, object? Value)> DescribePartnership(string partnerUserId) => turns.GetMiniGameState(partnerUserId, milestoneLocation: null);

    /// <summary>The player has read what this run is about.</summary>
    public void RememberExplained() => Frame.Preferences.SetText(EXPLAINED, partners.Event!.Id);

    /// <summary>The partner has done more, or is a new one.</summary>
    public void PartnerUpdated(string partnerUserId)
    {
        if (!IsRunning || !Canvas.Exists())
            return;

        if (turns.FocusedPartnerUserId == partnerUserId)
            turns.PartnerScoreUpdated();
        else if (turns.FocusedPartnerUserId == null)
            ShowPlots().Forget("Showing a partner's house");
    }

    /// <summary>The server knows how far all houses are. The same for the first and every further match.</summary>
    internal async Task JoinMatch() => Follow(await run.CreateMiniGame());

    /// <summary>From one house to all of them; when the last one stands, home.</summary>
    internal async Task ZoomOut()
    {
        if (turns.FocusedPartnerUserId == null)
            return;

        partners.SendInMiniGame("minigame_closed");
        turns.ZoomOut();
        Canvas.SetInteractable(false);
        try
        {
            await ShowPlots();
            await Canvas.LookAt(null);
        }
        finally
        {
            Canvas.SetInteractable(true);
        }

        if (run.IsCompleted)
            await Complete();
    }

    protected override async Task Arrive()
    {
        bankAtStart = Frame.Player.virtualCurrency;
        await JoinMatch();
        turns.BeginVisit(Canvas);
        Canvas.meadow.Divide(run.Config.partners_count);
        await ShowPlots();
        Canvas.grandPrizeText.Text = run.Config.grand_prize_description;
        await Canvas.grandPrizePanel.Render(partners.DescribeGrandPrize());
        Canvas.userFace.ShowFace(Frame.Player.Face, Frame.Player.DefaultAvatar);
        Canvas.countdown.StartTimer(run.GetSecondsRemaining(Frame.Player.ServerTime));
        EndWith(run.EndDate, "Partners", "beaver");
        Canvas.userFace.With<Button>().OnClick.Add(() => ShowBuilder(Canvas.userFace, Frame.Player.DisplayName, Frame.Player.Face));
        Canvas.partnerFace.With<Button>().OnClick.Add(() =>
        {
            if (Frame.Player.friendsInfo.GetValueOrDefault(turns.FocusedPartnerUserId ?? "") is { } partner)
                ShowBuilder(Canvas.partnerFace, partner.Name ?? "", partner.AvatarStr);
        });
        Canvas.OnLobbyClicked.Add(() => ZoomOut().Forget("Looking at all houses"));
        foreach (Button info in Canvas.infoButtons)
            info.OnClick.Add(() => Explain().Forget("Explaining the houses"));
        foreach ((int i, PartnersPlot plot) in Canvas.meadow.plots.Index())
        {
            plot.press.OnClick.Add(() => Press(i));
            plot.invitation.OnClick.Add(() => Press(i));
        }

        partners.ShowCurrencyAt(Canvas.wheel.tokensCounter);
    }

    protected override void Begin() => Introduce().Forget("Beginning a visit to the houses");

    protected override async Task Return(string reason)
    {
        if (turns.FocusedPartnerUserId != null)
            partners.SendInMiniGame("minigame_closed");
        run.QuitMiniGame().Forget("Quitting the houses");
        partners.Send("world_close");
        await Frame.Prizes.GrantPrizes(turns.PrizeBank, RewardGainSource.Partners);
        if (run.IsCompleted)
            await Frame.Prizes.GrantPrizes(partners.FindGrandPrize(), run.VCMultipliersId, RewardGainSource.Partners);
        await Frame.Prizes.CheckBank(bankAtStart);
    }

    private void ShowBuilder(Component face, string name, string picture) =>
        new AvatarTapHandler(Frame.Router.popUps).AvatarTapped(AvatarTap.Describe(face, name, picture, Frame.Player.DefaultAvatar));

    private async Task Introduce()
    {
        try
        {
            partners.Send("world_opened");
            if (Frame.Preferences.GetText(EXPLAINED) != run.Id)
            {
                await Frame.Clock.Delay(Gestures.MOMENT_TO_LOOK, Canvas.UntilDestroyed);
                await Explain();
                RememberExplained();
            }
        }
        finally
        {
            if (Canvas.Exists())
                Canvas.SetInteractable(true);
        }

        partners.ShowRequest();
    }

    private async Task Explain()
    {
        partners.Send("info_popup_opened", ("source", "in_partners_scene"));
        await Canvas.Explain();
        partners.Send("info_popup_closed");
    }

    private void Press(int index)
    {
        if (!Canvas.controls.IsInteractable || turns.FocusedPartnerUserId != null)
            return;

        if (run.Scores.PartnerUserIds.ElementAtOrDefault(index) is not { } partner)
            partners.Invite("in_partners_scene").Forget("Looking for a partner");
        else if (!run.IsBuilt(partner))
            ZoomIn(Canvas.meadow.plots[index], partner).Forget("Going to a house");
    }

    private async Task ZoomIn(PartnersPlot plot, string partner)
    {
        Canvas.SetInteractable(false);
        Canvas.partnerFace.ShowFace(Frame.Player.friendsInfo.GetValueOrDefault(partner)?.AvatarStr, Frame.Player.DefaultAvatar);
        try
        {
            await turns.ZoomIn(plot, partner);
            partners.SendInMiniGame("minigame_opened");
        }
        finally
        {
            if (Canvas.Exists() && !turns.IsTurnInProgress)
                Canvas.SetInteractable(true);
        }
    }

    private async Task ShowPlots()
    {
        Canvas.lobbyTokens.SetValue(Frame.Player.GetPartnersSpinTokens(), 0);
        foreach ((int i, PartnersPlot plot) in Canvas.meadow.plots.Index())
        {
            if (run.Scores.PartnerUserIds.ElementAtOrDefault(i) is not { } partner)
            {
                await plot.Offer(Animal);
                continue;
            }

            OtherPlayerInfo? friend = Frame.Player.friendsInfo.GetValueOrDefault(partner);
            if (settled.Add(partner))
                await plot.Settle(Animal, AnimalOf(partner, friend), friend?.Name ?? "Partner");
            PartnershipScore score = run.Scores.GetPartnershipScore(partner)!;
            plot.Show(score.Location, run.TrailLength - 1, run.Scores.GetPendingUpdate(partner) > score.PartnerScore);
        }
    }

    /// <summary>Whoever has no animal of their own always comes as the same one, which isn't the player's.</summary>
    private string AnimalOf(string id, OtherPlayerInfo? friend)
    {
        if ((characters.ById(friend?.Character ?? "") ?? characters.ById(friend?.AvatarStr ?? "")) is { } own)
            return own.modelAssetName;

        int place = id.Sum(letter => letter);
        string animal = characters[place % characters.Count].modelAssetName;
        return animal != Animal ? animal : characters[(place + 1) % characters.Count].modelAssetName;
    }

    /// <summary>All houses stand: the one big moment of the event.</summary>
    private async Task Complete()
    {
        foreach (PartnersPlot plot in Canvas.meadow.plots)
            plot.Celebrate();
        partners.Send("final_event_reward_collected", ("reward", RewardsJson.ConvertToRewardsJson(partners.CountGrandPrize())));
        if (await Frame.Router.popUps.FindAsync(COMPLETE_POPUP_ID) is PartnersCompletePopup popup)
        {
            await popup.grandPrize.Render(partners.DescribeGrandPrize());
            await Frame.Router.popUps.OpenAndBlockUntilDeactivated(popup);
        }

        await Leave("partnersCompleted");
    }
}
