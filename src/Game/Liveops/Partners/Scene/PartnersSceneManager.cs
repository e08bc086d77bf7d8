/*
 * Runs one visit to the event's scene, from joining the match to granting the prizes. Visit picks
 * up the current run and awaits the base's Stay, for which Arrive, Begin and Return supply the
 * steps. Turns at a single house belong to PartnersTurns, which calls back to JoinMatch and
 * ZoomOut here. Its FocusedPartnerUserId tells both classes where the player is: null means that
 * all houses are in view. The set of settled partners decides which houses are merely updated and
 * which still have to be introduced.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

/// <summary>A visit to the houses: the player sees all of them, builds at one after the other, and takes the prizes home.</summary>
internal sealed class PartnersSceneManager : SceneVisit<PartnersCanvas>
{
    private const string EXPLAINED = "PartnersExplained", COMPLETE_POPUP_ID = "partnersCompletePopup";

    /// <summary>Seconds between the appearance of two new houses.</summary>
    private const float SECONDS_BETWEEN_HOUSES = 0.9f;

    private readonly PartnersEventsManager partners;
    private readonly Characters characters;
    private readonly PartnersTurns turns;

    /// <summary>
    /// Set by Visit and null before it. DescribeBuilder and RememberExplained read partners.Event
    /// instead, so they don't depend on a visit.
    /// </summary>
    private Partners run = null!;

    /// <summary>The partners whom the player has already seen at their house. Others may join while the player is at a single house.</summary>
    private readonly HashSet<string> settled = [];

    public PartnersSceneManager(EventFrame frame, PartnersEventsManager partners, TitleData titleData, Characters characters) : base(frame)
    {
        (this.partners, this.characters) = (partners, characters);
        // The two objects refer to each other: the turns need this scene to rejoin a match, to
        // zoom out and to answer a shortage of tokens.
        turns = new PartnersTurns(frame, titleData, partners, this);
    }

    public override string SceneId => "Minigame-Partners";
    protected override IReadOnlyList<Dictionary<string, object?>>? Images => partners.Images;

    /// <summary>
    /// Free places don't count. With spins left, two finished houses and two empty places still
    /// give false.
    /// </summary>
    protected override bool CanPlayOn => turns.HasSpins && run.Scores.PartnerUserIds.Any(partner => !run.IsBuilt(partner));

    private string Animal => characters.FindPlayingModel(Frame.Player);

    /// <summary>Ends when the player is back, or the scene couldn't be opened.</summary>
    public async Task Visit()
    {
        run = partners.Event!;
        // The meadow is furnished anew on each visit. An ID left in the set would make
        // ShowNewPartners pass over a house that nobody has settled yet.
        settled.Clear();
        try
        {
            await Stay();
        }
        finally
        {
            // This cleanup also runs when the scene couldn't be opened or the visit failed, in
            // which case Return may not have quit the match.
            turns.EndVisit();
            partners.ShowCurrencyAt(null);
            run.QuitMiniGame().Forget("Leaving the barn raising");
        }
    }

    /// <param name="milestoneLocation">The milestone in question; null for the next one.</param>
    public IEnumerable<(string Key, object? Value)> GetMiniGameState(int? milestoneLocation) =>
        turns.FocusedPartnerUserId is { } partner ? turns.GetMiniGameState(partner, milestoneLocation) : [];

    public IEnumerable<(string Key, object? Value)> DescribePartnership(string partnerUserId) =>
        turns.GetMiniGameState(partnerUserId, milestoneLocation: null);

    /// <summary>Returns the partner's face and progress, as the badge shows them.</summary>
    public AvatarProgressData DescribeBuilder(string partnerUserId)
    {
        Partners known = partners.Event!;
        // The partnership must exist. Progress is counted within the current stretch: with
        // milestones at 10 and 25, location 12 gives 2 of 15. At 25 no later milestone is found,
        // so FindStretch keeps the last stretch and the result is 15 of 15.
        PartnershipScore score = known.Scores.GetPartnershipScore(partnerUserId)!;
        (int start, TrailPrize next) = turns.FindStretch(score.Location);
        OtherPlayerInfo? partner = Frame.Player.friendsInfo.GetValueOrDefault(partnerUserId);
        return new AvatarProgressData(
            partner?.Name ?? "", partner?.AvatarStr, score.Location - start, next.Location - start,
            known.Scores.GetPendingUpdate(partnerUserId) > score.PartnerScore, known.IsBuilt(partnerUserId), next.Preview);
    }

    /// <summary>Remembers that the player has read the explanation of this run. It needn't come by itself any more either.</summary>
    public void RememberExplained()
    {
        Frame.Preferences.SetText(EXPLAINED, partners.Event!.Id);
        Frame.Preferences.SetFeatureAsSeen(partners.LiveopsID, partners.Event.UninqueId);
    }

    /// <summary>Shows a partner's progress, or a new partner.</summary>
    public void PartnerUpdated(string partnerUserId)
    {
        // Until the canvas is furnished, there are no houses. They will all be shown on arrival.
        if (!IsRunning || !Canvas.Exists() || Canvas.meadow == null)
            return;

        // While the player is at a house, news about another partner is passed over here. ZoomOut
        // draws all houses again and so catches up with it.
        if (turns.FocusedPartnerUserId == partnerUserId)
            turns.PartnerScoreUpdated();
        else if (turns.FocusedPartnerUserId == null)
            ShowAllPlots().Forget("Showing a partner's house");
    }

    /// <summary>Joins the first match of a visit, or a further one. All houses start with the server's progress.</summary>
    internal async Task JoinMatch() => Follow(await run.CreateMiniGame());

    /// <summary>Leads from one house back to all of them, or home when the last house is finished.</summary>
    internal async Task ZoomOut()
    {
        // Both the lobby button and the end of a game lead here. turns.ZoomOut clears the focus
        // before anything is awaited, so a second call stops at this check.
        if (turns.FocusedPartnerUserId == null)
            return;

        // Reported before turns.ZoomOut, because GetMiniGameState returns nothing once the focus
        // is cleared.
        partners.SendInMiniGame("minigame_closed");
        turns.ZoomOut();
        Canvas.SetInteractable(false);
        try
        {
            // Known houses are brought up to date before the view goes back to them. New partners
            // follow afterwards, so that the player can watch them arrive.
            await ShowPlots();
            await Canvas.LookAt(null);
            await ShowNewPartners(SECONDS_BETWEEN_HOUSES);
        }
        finally
        {
            Canvas.SetInteractable(true);
        }

        if (run.IsCompleted)
            await Complete();
    }

    /// <summary>
    /// The order matters. The match is joined before scores are read, Furnish must finish before
    /// Canvas.meadow is used, and BeginVisit clears the focus, without which ShowNewPartners would
    /// skip the houses.
    /// </summary>
    protected override async Task Arrive()
    {
        await JoinMatch();
        await Canvas.Furnish(run.Art.partners_item_holder_addressable, run.Art.raffle_visualizer_addressable);
        turns.BeginVisit(Canvas);
        Canvas.meadow.Divide(run.Config.partners_count);
        await ShowNewPartners(pause: 0f);
        await ShowPlots();
        Canvas.grandPrizeText.Text = run.Config.grand_prize_description;
        await Canvas.grandPrizePanel.Render(partners.DescribeGrandPrize());
        Canvas.userFace.ShowFace(Frame.Player.Face, Frame.Player.DefaultAvatar);
        Canvas.userName.Text = Label.Escape(Frame.Player.DisplayName);
        Canvas.countdown.StartTimer(run.GetSecondsRemaining(Frame.Player.ServerTime));
        EndWith(run.EndDate, "Partners", "beaver");
        Canvas.userFace.With<Button>().OnClick.Add(() => ShowBuilder(Canvas.userFace, Frame.Player.DisplayName, Frame.Player.Face));
        Canvas.partnerFace.With<Button>().OnClick.Add(() =>
        {
            // The partner is looked up at the moment of the press, because one face serves all
            // houses in turn. The fallback avoids a null key, which a dictionary rejects with an
            // exception. A partner who isn't among the friends opens nothing.
            if (Frame.Player.friendsInfo.GetValueOrDefault(turns.FocusedPartnerUserId ?? "") is { } partner)
                ShowBuilder(Canvas.partnerFace, partner.Name ?? "", partner.AvatarStr);
        });
        Canvas.OnLobbyClicked.Add(() => ZoomOut().Forget("Going back to all houses"));
        foreach (Button info in Canvas.infoButtons)
            info.OnClick.Add(() => Explain().Forget("Explaining the houses"));
        // The index is the place in partners.Places.Arrange, and Press uses it to find the
        // partner. Each pass of the loop has its own i, so the handlers don't share one value.
        foreach ((int i, PartnersPlot plot) in Canvas.meadow.plots.Index())
        {
            plot.press.OnClick.Add(() => Press(i));
            plot.invitation.OnClick.Add(() => Press(i));
        }

        // Visit undoes this with null when it ends.
        partners.ShowCurrencyAt(Canvas.wheel.tokensCounter);
    }

    /// <summary>Nobody can begin to build any more, so the free places no longer offer it.</summary>
    protected override Task TellEnd(string dye, string picture, bool canPlayOn)
    {
        HideInvitations();
        return base.TellEnd(dye, picture, canPlayOn);
    }

    protected override void Begin() => Introduce().Forget("Beginning a visit to the houses");

    protected override async Task Return(string reason)
    {
        // Only needed when the player leaves straight from a house, since ZoomOut has otherwise
        // reported it already.
        if (turns.FocusedPartnerUserId != null)
            partners.SendInMiniGame("minigame_closed");
        run.QuitMiniGame().Forget("Leaving the barn raising");
        partners.Send("world_close");
        try
        {
            await Frame.Prizes.GrantPrizes(turns.PrizeBank, RewardGainSource.Partners);
            if (run.IsCompleted)
                await Frame.Prizes.GrantPrizes(partners.FindGrandPrize(), run.VCMultipliersId, RewardGainSource.Partners);
        }
        finally
        {
            // Runs even when granting a prize has failed.
            await Frame.Prizes.CheckBank(BankAtStart);
        }
    }

    private void ShowBuilder(Component face, string name, string picture) =>
        new AvatarTapHandler(Frame.Router.popUps).AvatarTapped(AvatarTap.Describe(face, name, picture, Frame.Player.DefaultAvatar));

    private async Task Introduce()
    {
        try
        {
            partners.Send("world_opened");
            // The stored text is the ID of the run explained last, so a new run brings the
            // explanation again. It is stored only after Explain has ended; if that fails, the
            // next visit explains again.
            if (Frame.Preferences.GetText(EXPLAINED) != run.Id)
            {
                await Frame.Clock.Delay(Gestures.MOMENT_TO_LOOK, Canvas.UntilDestroyed);
                await Explain();
                RememberExplained();
            }
        }
        finally
        {
            // The player may have left during the explanation, and then there is no canvas to
            // unlock. If the introduction fails while the canvas exists, it is still unlocked.
            if (Canvas.Exists())
                Canvas.SetInteractable(true);
        }

        partners.ShowRequest();
    }

    private async Task Explain()
    {
        partners.Send("info_popup_opened", ("source", "in_partners_scene"));
        await Canvas.Explain(partners.Images);
        partners.Send("info_popup_closed");
    }

    private void Press(int index)
    {
        // turns.ZoomIn sets the focus before its first await, so a second quick press can't start
        // another zoom.
        if (!Canvas.controls.IsInteractable || turns.FocusedPartnerUserId != null)
            return;

        // The places are arranged afresh for each press, as a partner may have joined since the
        // houses were drawn. A free place leads to an invitation until the event ends, an
        // unfinished house is entered, and a finished one doesn't react.
        if (partners.Places.Arrange(run)[index] is not { } partner)
        {
            if (!HasEnded)
                partners.Invite("in_partners_scene", index).Forget("Inviting a partner");
        }
        else if (!run.IsBuilt(partner))
            ZoomIn(Canvas.meadow.plots[index], partner).Forget("Zooming in on a barn");
    }

    private async Task ZoomIn(PartnersPlot plot, string partner)
    {
        Canvas.SetInteractable(false);
        OtherPlayerInfo? friend = Frame.Player.friendsInfo.GetValueOrDefault(partner);
        Canvas.partnerFace.ShowFace(friend?.AvatarStr, Frame.Player.DefaultAvatar);
        Canvas.partnerName.Text = Label.Escape(friend?.Name ?? "");
        try
        {
            await turns.ZoomIn(plot, partner);
        }
        finally
        {
            // Entering can start a turn at once, for example when the button was pressed while the
            // partner's planks were shown. The canvas then stays locked here, so that the turn
            // isn't disturbed.
            if (Canvas.Exists() && !turns.IsTurnInProgress)
                Canvas.SetInteractable(true);
        }
    }

    private async Task ShowAllPlots()
    {
        await ShowNewPartners(SECONDS_BETWEEN_HOUSES);
        await ShowPlots();
    }

    /// <summary>Shows the progress of all houses, and the places that are still free.</summary>
    private async Task ShowPlots()
    {
        Canvas.lobbyTokens.SetValue(Frame.Player.GetPartnersSpinTokens(), 0);
        // The copy keeps the pairs of plot and partner fixed during the awaits below. A partner
        // who isn't settled yet is left out, because ShowNewPartners introduces them.
        foreach ((int place, (PartnersPlot plot, string? partner)) in Canvas.meadow.plots.Zip(partners.Places.Arrange(run)).ToArray().Index())
        {
            if (partner == null)
                await plot.Offer(Animal, Frame.Player.friendsInfo.GetValueOrDefault(partners.Places.FindAsked(run, place) ?? "")?.Name);
            else if (settled.Contains(partner))
                await ShowHouse(plot, partner);
        }

        // This comes after the loop, because Offer has just been called again for the free places.
        if (HasEnded)
            HideInvitations();
    }

    private void HideInvitations()
    {
        foreach (PartnersPlot plot in Canvas.meadow.plots)
            plot.invitation.Hide();
    }

    /// <param name="pause">Seconds between two houses; 0 when the player can't see them.</param>
    private async Task ShowNewPartners(float pause)
    {
        foreach ((PartnersPlot plot, string? partner) in Canvas.meadow.plots.Zip(partners.Places.Arrange(run)).ToArray())
        {
            // Add must stay the last condition, because it marks the partner as seen. Someone
            // skipped while the player is at a house stays unmarked and is introduced after
            // ZoomOut. Add returns false for a known partner, so overlapping calls don't settle a
            // house twice.
            if (partner == null || turns.FocusedPartnerUserId != null || !settled.Add(partner))
                continue;

            OtherPlayerInfo? friend = Frame.Player.friendsInfo.GetValueOrDefault(partner);
            await plot.Settle(Animal, AnimalOf(partner, friend), friend?.Name ?? "Partner", friend?.AvatarStr);
            await ShowHouse(plot, partner);
            if (pause <= 0f)
                continue;

            plot.Celebrate();
            await Frame.Clock.Delay(pause, Canvas.UntilDestroyed);
        }
    }

    private Task ShowHouse(PartnersPlot plot, string partner)
    {
        PartnershipScore score = run.Scores.GetPartnershipScore(partner)!;
        // Locations start at 0, so the last one is the length minus 1. There is news when the
        // pending score is ahead of the joined match: 7 pending against 5 shown means two planks,
        // which the turns show once the player enters.
        plot.Show(score.Location, run.TrailLength - 1, hasNews: run.Scores.GetPendingUpdate(partner) > score.PartnerScore);
        (int start, TrailPrize next) = turns.FindStretch(score.Location);
        return plot.ShowStretch(score.Location - start, next.Location - start, next.Preview);
    }

    /// <summary>Returns the animal of a partner. One without an animal always gets the same, which differs from the player's own.</summary>
    private string AnimalOf(string id, OtherPlayerInfo? friend)
    {
        if (characters.ById(friend?.Character ?? "") is { } own)
            return own.modelAssetName;

        // The sum of the character codes is the same in every session, unlike a string's hash code
        // in .NET. For "ab" it is 97 + 98 = 195, which gives place 3 among 8 characters. If that
        // is the player's own animal, place 4 is taken; after the last place it goes on at 0.
        int place = id.Sum(letter => letter);
        string animal = characters[place % characters.Count].modelAssetName;
        return animal != Animal ? animal : characters[(place + 1) % characters.Count].modelAssetName;
    }

    /// <summary>Celebrates that all houses are finished: the highlight of the event.</summary>
    private async Task Complete()
    {
        foreach (PartnersPlot plot in Canvas.meadow.plots)
            plot.Celebrate();
        partners.Send("final_event_reward_collected", ("reward", RewardsJson.ConvertToRewardsJson(partners.CountGrandPrize())));
        if (await Frame.Router.popUps.FindAsync(COMPLETE_POPUP_ID) is PartnersCompletePopup popup)
        {
            // The popup only displays the grand prize. Return grants it when the player leaves, so
            // the prize doesn't depend on the popup being found.
            await popup.grandPrize.Render(partners.DescribeGrandPrize());
            await Frame.Router.popUps.OpenAndBlockUntilDeactivated(popup);
        }

        await Leave("partnersCompleted");
    }
}
