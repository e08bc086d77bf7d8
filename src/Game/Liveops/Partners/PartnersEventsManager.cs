using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// The barn raising as the main board sees it: wood on pillars brings spins, the badge leads to the houses, and the progress of partners
/// is recorded.
/// </summary>
internal sealed partial class PartnersEventsManager : WheelEvent<Partners>, IFeature
{
    private const string PARTNERS_LIVEOPS = "Partners", NAME = "partners",
        GAE_CURRENCY_ID = Currencies.PARTNERS_POINTS, INFO_POPUP_ID = "partnersInfoPopup";

    private readonly PartnersSceneManager scene;
    private readonly InboxManager inbox;
    private readonly FriendsManager friendsManager;
    private PartnersBadge badge = null!;

    public PartnersEventsManager(EventFrame frame, TitleData titleData, Characters characters, InboxManager inbox, FriendsManager friends)
        : base(frame, PARTNERS_LIVEOPS, NAME)
    {
        (this.inbox, friendsManager) = (inbox, friends);
        Places = new PartnerPlaces(frame.Preferences);
        scene = new PartnersSceneManager(frame, this, titleData, characters);
    }

    /// <summary>Raised when no more partnerships are possible: all houses are built, or the time is over.</summary>
    public event Action? OnPartnershipsOver;

    public PartnerPlaces Places { get; }

    public override string CurrencyItemId => Partners.CURRENCY_ID;

    /// <summary>The player is at the houses, or on the way there.</summary>
    public bool InPartnersScene => scene.IsRunning;

    protected override string JoinedKey => "PartnersJoined";
    protected override string SceneId => scene.SceneId;
    protected override string PointsId => GAE_CURRENCY_ID;

    /// <summary>False when all houses are built, because there is nothing left to spin for.</summary>
    public override bool IsAvailable() => base.IsAvailable() && !Event!.IsCompleted;

    /// <summary>The treasures that bring no points now, and so don't lie on pillars.</summary>
    public override List<string> GetInactiveCollectables() =>
        [.. IsAvailable() ? BucketItemIds.Except((Event!.GaeBase.RewardedFrom ?? []).Select(source => source.id!)) : BucketItemIds];

    /// <summary>True once in each run.</summary>
    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    internal IReadOnlyDictionary<string, object?> DescribeGrandPrize() =>
        Frame.Catalog.ResolvePrizesWithGift(FindGrandPrize(), Event!.VCMultipliersId, Player.GetLevel());

    internal CatalogItem FindGrandPrize() => Frame.Catalog.GetValidPrize(Event!.Config.grand_prize_bundle, Event.Config.backup_grand_prize_bundle);

    /// <summary>Adds a partner who has begun to build with the player.</summary>
    internal async Task PartnershipCreated(string partnerUserId)
    {
        if (Event is not { } run || !run.Scores.AddPartner(partnerUserId))
            return;

        if (!Player.FriendExists(partnerUserId))
            await Player.GetFriendsInfo();
        CloseInvitation();
        RenderBadge();
        scene.PartnerUpdated(partnerUserId);
    }

    /// <summary>Fetches a new partnership request, and shows it on the badge.</summary>
    internal async Task PartnershipRequested()
    {
        await inbox.FetchAndPopulate();
        RenderBadge();
    }

    /// <summary>Opens the first partnership request in the inbox.</summary>
    internal void ShowRequest()
    {
        if (CountRequests(areNew: false) > 0)
            inbox.OpenFirstOfType(InboxData.PARTNERS_INBOX_TYPE);
    }

    internal void PartnerScoreUpdated(string partnerUserId, int score)
    {
        if (Event?.Scores.GetPartnershipScore(partnerUserId) == null)
            return;

        Event.Scores.SetPendingUpdate(partnerUserId, score);
        RenderBadge();
        scene.PartnerUpdated(partnerUserId);
    }

    protected override TournamentBadge AddBadge(Router router, Place place, string badge)
    {
        this.badge = router.Put(place, badge, new PartnersBadgeLayout(CurrencyItemId, LiveopsID, PointsId));
        this.badge.OnPartnerClicked.Add(() => PressUnlessAutoPlay(Press).Forget("Visiting the houses"));
        this.badge.infoButton.OnClick.Add(() => PressUnlessAutoPlay(Explain).Forget("Explaining the houses"));
        this.badge.OnFreePlaceClicked.Add(
            (place, isAskedFor) => PressUnlessAutoPlay(() => FillPlace(place, isAskedFor)).Forget("Filling a free place"));
        inbox.OnInboxPopupClosed += RenderBadge;
        return this.badge;
    }

    protected override void End()
    {
        badge.HideBuilders();
        base.End();
        if (Event!.GetSecondsRemaining(Player.ServerTime) <= 1)
            OnPartnershipsOver.Raise();
    }

    protected override void RenderBadge()
    {
        if (Event is not { } run)
            return;

        base.RenderBadge();
        if (IsAvailable())
            badge.ShowBuilders(
                [.. Places.Arrange(run).Select(partner => partner == null ? null : scene.DescribeBuilder(partner))],
                hasRequest: CountRequests(areNew: true) > 0);
    }

    protected override Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> view = base.DescribeBadge();
        view["isComplete"] = Event!.IsCompleted;
        return view;
    }

    protected override Task Press() => Visit(Frame.Router.popUps.Hold());

    /// <summary>Explains the event, and leads to the houses.</summary>
    protected override Task<PopUp?> RenderPopup() => RenderInfoPopup("auto");

    private async Task<PopUp?> RenderInfoPopup(string source)
    {
        Popups popups = Frame.Router.popUps;
        if (await popups.FindAsync(INFO_POPUP_ID) is not { } popup)
            return null;

        Send("info_popup_opened", ("source", source));
        await popups.TryWithLoader(() => popup.Render(Images, titleText: null, buttonText: null, timer: null));
        popup.OnceClosed(() => Send("info_popup_closed"));
        return LeadToScene(popup, popup.OnActionButtonClicked, hold =>
        {
            // The explanation needn't be repeated in the scene.
            scene.RememberExplained();
            return Visit(hold);
        });
    }

    private async Task Explain()
    {
        if (IsAvailable() && await RenderInfoPopup("badge_clicked") is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    /// <summary>Opens the inbox when a request waits there; otherwise invites a friend.</summary>
    private async Task FillPlace(int place, bool isAskedFor)
    {
        if (isAskedFor)
            inbox.OpenInboxPopup();
        else if (IsAvailable())
            await Invite("badge_clicked", place);
    }

    /// <summary>The number of waiting requests; 0 when there is no house left for them.</summary>
    /// <param name="areNew">Counts only those that the player hasn't seen in the inbox.</param>
    private int CountRequests(bool areNew) => Event is { } run && run.Scores.PartnerUserIds.Count < run.Config.partners_count
        ? inbox.CountEntriesOfType(InboxData.PARTNERS_INBOX_TYPE, includeSeenEntries: !areNew) : 0;

    private async Task Visit(IDisposable hold)
    {
        using (hold)
        {
            if (!IsAvailable())
                return;

            await Stay(async () =>
            {
                await scene.Visit();
                RenderBadge();
                if (!Event!.IsCompleted)
                {
                    Tell(new Moment(EventType.BackFromPartners));
                    return;
                }

                // The server lists the event as completed from now on.
                await Renew();
                HideBadge();
                OnPartnershipsOver.Raise();
                Tell(new Moment(EventType.CompletePartners));
            });
        }
    }
}
