using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// The barn raising as the main board sees it: wood on pillars brings spins, the badge leads to the houses, and what partners do
/// meanwhile is noted.
/// </summary>
internal sealed partial class PartnersEventsManager : WheelEvent<Partners>, IFeature
{
    private const string PARTNERS_LIVEOPS = "Partners", NAME = "partners", GAE_CURRENCY_ID = Currencies.PARTNERS_POINTS, INFO_POPUP_ID = "partnersInfoPopup";

    private readonly PartnersSceneManager scene;
    private readonly InboxManager inbox;
    private readonly FriendsManager friendsManager;
    private PartnersBadge badge = null!;

    public PartnersEventsManager(EventFrame frame, TitleData titleData, Characters characters, InboxManager inbox, FriendsManager friends)
        : base(frame, PARTNERS_LIVEOPS, NAME)
    {
        (this.inbox, friendsManager) = (inbox, friends);
        scene = new PartnersSceneManager(frame, this, titleData, characters);
    }

    /// <summary>All houses stand, and the grand prize is given.</summary>
    public event Action? OnEventCompleted;

    public override string CurrencyItemId => Partners.CURRENCY_ID;

    /// <summary>The player is there, or on the way.</summary>
    public bool InPartnersScene => scene.IsRunning;
    public override bool HoldsNews => scene.IsRunning;

    protected override string JoinedKey => "PartnersJoined";
    protected override string SceneId => scene.SceneId;
    protected override string PointsId => GAE_CURRENCY_ID;

    /// <summary>When all houses stand there is nothing left to spin for.</summary>
    public override bool IsAvailable() => base.IsAvailable() && !Event!.IsCompleted;

    /// <summary>Nothing is found that brings no points.</summary>
    public override List<string> GetInactiveCollectables() =>
        [.. IsAvailable() ? BucketItemIds.Except((Event!.GaeBase.RewardedFrom ?? []).Select(source => source.id!)) : BucketItemIds];

    /// <summary>Once in each run.</summary>
    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    internal IReadOnlyDictionary<string, object?> DescribeGrandPrize() =>
        Frame.Catalog.ResolvePrizesWithGift(FindGrandPrize(), Event!.VCMultipliersId, Player.GetLevel());

    internal CatalogItem FindGrandPrize() => Frame.Catalog.GetValidPrize(Event!.Config.grand_prize_bundle, Event.Config.backup_grand_prize_bundle);

    /// <summary>Somebody builds with the player from now on.</summary>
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

    /// <summary>Somebody would like to, and the badge says so.</summary>
    internal async Task PartnershipRequested()
    {
        await inbox.FetchAndPopulate();
        RenderBadge();
    }

    /// <summary>Whoever would like to build with the player stands there when she comes.</summary>
    internal void ShowRequest()
    {
        if (CountRequests() > 0)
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
        this.badge.OnFreePlaceClicked.Add(isAskedFor => PressUnlessAutoPlay(() => FillPlace(isAskedFor)).Forget("Looking for a partner"));
        inbox.OnInboxPopupClosed += RenderBadge;
        return this.badge;
    }

    protected override void End()
    {
        badge.HideBuilders();
        base.End();
    }

    /// <summary>Spins to play with, what partners have done, and who would like to be one.</summary>
    protected override void RenderBadge()
    {
        if (Event is not { } run)
            return;

        base.RenderBadge();
        MarkBadge(!IsAvailable()
            ? 0 : Player.GetCurrency(CurrencyItemId) + run.Scores.PartnerUserIds.Count(id => run.Scores.GetPendingUpdate(id) > 0) + CountRequests());
        if (IsAvailable())
            badge.ShowBuilders([.. run.Scores.PartnerUserIds.Select(scene.DescribeBuilder)], run.Config.partners_count, hasRequest: CountRequests() > 0);
    }

    protected override Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> view = base.DescribeBadge();
        view["isComplete"] = Event!.IsCompleted;
        return view;
    }

    protected override Task Press() => Visit(Frame.Router.popUps.Hold());

    /// <summary>Says what it is about, and leads there.</summary>
    protected override Task<PopUp?> RenderPopup() => RenderInfoPopup("auto");

    private async Task<PopUp?> RenderInfoPopup(string source)
    {
        Popups popups = Frame.Router.popUps;
        if (await popups.FindAsync(INFO_POPUP_ID) is not { } popup)
            return null;

        Send("info_popup_opened", ("source", source));
        await popups.WithLoader(() => popup.Render(Images, titleText: null, buttonText: null, timer: null), graceTime: 0f);
        popup.OnceClosed(() => Send("info_popup_closed"));
        return LeadToScene(popup, popup.OnActionButtonClicked, hold =>
        {
            // It needn't be said again on arrival.
            scene.RememberExplained();
            return Visit(hold);
        });
    }

    private async Task Explain()
    {
        if (IsAvailable() && await RenderInfoPopup("badge_clicked") is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    /// <summary>Whoever has asked has written a letter.</summary>
    private async Task FillPlace(bool isAskedFor)
    {
        if (isAskedFor)
            inbox.OpenInboxPopup();
        else if (IsAvailable())
            await Invite("badge_clicked");
    }

    /// <summary>None as long as there is no house left for them.</summary>
    private int CountRequests() => Event is { } run && run.Scores.PartnerUserIds.Count < run.Config.partners_count
        ? inbox.CountEntriesOfType(InboxData.PARTNERS_INBOX_TYPE, includeSeenEntries: true) : 0;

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

                // The server lists it as finished from now on.
                await Renew();
                HideBadge();
                OnEventCompleted.Raise();
                Tell(new Moment(EventType.CompletePartners));
            });
        }
    }
}
