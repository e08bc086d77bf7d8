/*
 * Fills the views about friends, invitations, inbox, news and rankings with made-up players.
 * Samples.Fill picks the method whose Sample attribute names the view and passes the view in,
 * while helpers such as Players, Letter and Ranked shape the entries. Times of players and news
 * are counted back from the view's own clock, so their ages stay the same whatever that clock
 * says.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using CultureInfo = System.Globalization.CultureInfo;

namespace Kestrane.Stage;

internal static class SocialSamples
{
    /// <summary>
    /// Players picks from this list by index modulo its length of 12, so a longer list repeats
    /// names and faces but not ids: player 12 would be Mira again, as friend12.
    /// </summary>
    private static readonly (string Name, string Face)[] people =
    [
        ("Mira", "rabbit"), ("Captain Pip", "penguin"), ("Odo", "bear"), ("Lotta", "koala"), ("Fern", "frog"), ("Hugo of the hills", "hedgehog"),
        ("Tilda", "cat"), ("Bruno", "panda"), ("Wim", "owl"), ("Sol", "lion"), ("Quill", "tiger"), ("Bramble", "pig"),
    ];

    /// <summary>Returns a number of players, in reverse order, because lists start with their last entry.</summary>
    public static List<Dictionary<string, object?>> Players(int count, DateTime now, string prefix = "friend") =>
    [
        .. Enumerable.Range(0, count).Reverse().Select(i => new Dictionary<string, object?>(new OtherPlayerInfo
        {
            Id = $"{prefix}{i}",
            Name = people[i % people.Length].Name,
            AvatarStr = people[i % people.Length].Face,
            XP = 420 - 31 * i % 400,
            IsAvailable = true,
            IsOnline = i < 2,
            LogoutTime = now.AddMinutes(-37d * i * i),
            IsMadeUp = i > 3,
        }.ToDictionary()) { ["is_new"] = i == 3 }),
    ];

    [Sample("friendsListPopup")]
    public static void FillFriends(FriendSuggestionsPopup popup)
    {
        popup.GetInviteHandler().OnMessengerInstalled(isMessengerInstalled: false);
        // The prefix keeps the ids of the two lists apart: other0 to other5, and friend0 to
        // friend8. In both, players 0 and 1 are online, and player 3 is new and logged out 37 * 3
        // * 3 = 333 minutes ago.
        popup.RenderRoutine(
            Task.FromResult(Players(6, Now(popup), "other")), Task.FromResult(Players(9, Now(popup)))).Forget("Filling a sample");
    }

    /// <summary>
    /// The names differ because Letter uses the name as the id too. The last three letters are less
    /// than 30 minutes old and so count as new.
    /// </summary>
    [Sample("InboxPopup")]
    public static void FillInbox(InboxPopup popup) => popup.RenderRoutine(() =>
    [
        Letter("owl", "Professor Hoot", InboxData.INVITE_INBOX_TYPE, "wants to be your friend", 1500),
        Letter("frog", "Quill", InboxData.TRADING_INBOX_TYPE, "sends you a Shell card", 190, "collect"),
        Letter("bear", "Odo", InboxData.TRADING_INBOX_TYPE, "needs your Owl card", 20, "send"),
        Letter("fox", "Islander5379", InboxData.PARTNERS_INBOX_TYPE, "Active 14 minutes ago", 14),
        Letter("rabbit", "Mina", InboxData.INVITE_INBOX_TYPE, "wants to be your friend", 0),
    ], lifeTimeDays: 7).Forget("Filling a sample");

    [Sample("newsPopup")]
    public static void FillNews(News popup) => popup.Render(
        Task.FromResult(new NewsList(
        [
            News(popup, NewsItem.ATTACKED, "fox", "Otto", 12, isRead: false), News(popup, NewsItem.STOLEN, "raccoon", "Captain Pepper", 130, 12_340),
            News(popup, NewsItem.BLOCKED, "pig", "Bramble", 260), News(popup, NewsItem.BEFRIENDED, "rabbit", "Mina", 380),
            News(popup, NewsItem.STOLEN, "cat", "Tilda", 2900, 3400),
        ])),
        new Dictionary<int, string>
        {
            [NewsItem.BLOCKED] = "bounced off your shield",
            [NewsItem.ATTACKED] = "broke one of your buildings",
            [NewsItem.STOLEN] = "took {1} coins from you",
            [NewsItem.BEFRIENDED] = "is your friend now"
        }, ("GM", 1, null)).Forget("Filling a sample");

    [Sample("leaderboardPopup")]
    public static void FillRanking(LeaderboardPopUp popup)
    {
        // The player's own record is passed apart from the list. That list ends at rank 8 with 420
        // - 31 * 7 = 203 points, so rank 13 with 42 points fits below it.
        Dictionary<string, object?> own = Ranked(13, "You", "fox", 42);
        List<object?> records = [.. people.Take(8).Select((player, place) => Ranked(place + 1, player.Name, player.Face, 420 - 31 * place))];
        popup.Render(Task.FromResult(new Dictionary<string, object?>
        {
            ["friends"] = new Dictionary<string, object?> { ["records"] = records, ["user"] = own },
        }), canConnectFacebook: false);
    }

    [Sample("friendRequestApprovalPopup")]
    public static void FillRequest(AvatarWithButtonPopup popup) => popup.Render("rabbit", null, "Mina");

    /// <summary>
    /// One method serves three views, since the attribute may be repeated and Samples makes an
    /// entry for each name.
    /// </summary>
    [Sample("friendJoinedPopup")]
    [Sample("inviteApprovedPopup")]
    [Sample("inviteRequestPopup")]
    public static void FillGuest(AvatarWithButtonPopup popup)
    {
        popup.ShowPlayer(popup.Host.Assets.GetPicture("fox"));
        popup.Render("rabbit", null, "Mina");
        popup.SetUserAvailability(isUserAvailable: false);
    }

    [Sample("inviteRewardPopup")]
    public static void FillGuestsGift(AvatarWithRewardsPopup popup) =>
        popup.Render(new Dictionary<string, object?> { ["ST"] = 50L }, "rabbit", null, "Mina").Forget("Filling a sample");

    [Sample("deeplinkCollectPopup")]
    public static void FillPresent(RewardClaimPopup popup) =>
        popup.Render(new Dictionary<string, object?> { ["ST"] = 25L, ["GM"] = 5L }).Forget("Filling a sample");

    [Sample("inviteMessage")]
    public static void FillInviteMessage(TextPopup popup) => popup.Render("Copied! Send it to your friend.");

    [Sample("newFriendMessage")]
    public static void FillNewFriendMessage(TextPopup popup) => popup.Render("Mina");

    [Sample("invitePopup")]
    public static void FillInvitations(InvitePopup popup)
    {
        // Gifts are numbered from 1, so gifts[2] below is number 3, with 100 ST. The separate item
        // has number 5 like the last gift, but other prizes, and the round size matches the five
        // gifts.
        InviteRewardItem[] gifts = [.. new[] { ("ST", 50L), ("GM", 25L), ("ST", 100L), ("GM", 50L), ("ST", 150L) }.Select(
            (gift, place) => new InviteRewardItem(place + 1, null!, new() { [gift.Item1] = gift.Item2 }))];
        popup.Render(gifts, gifts[2], new InviteRewardItem(5, null!, new() { ["GM"] = 100L, ["ST"] = 100L }), 2, 0, roundSize: 5, isStepAhead: true)
            .Forget("Filling a sample");
    }

    [Sample("avatarPopup")]
    [Sample("friendDeletePopup")]
    public static void FillAvatar(AvatarPopup popup) =>
        popup.Render(AvatarTap.Describe(popup, "Captain Pip", "penguin", null, about: "Active 2 hours ago"));

    private static Dictionary<string, object?> Ranked(int rank, string name, string face, int score) =>
        new() { ["owner_id"] = name, ["rank"] = rank, ["username"] = name, ["avatar"] = face, ["score"] = score };

    /// <summary>
    /// The time is written with a literal Z, which is right only because Now returns UTC. The
    /// invariant culture keeps the text independent of the machine's settings. The constructor
    /// takes the name and the coins in two places each.
    /// </summary>
    private static NewsItem News(Component view, int type, string face, string name, int minutes, long coins = 0, bool isRead = true) => new(
        Now(view).AddMinutes(-minutes).ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture),
        type, name, face, name, coins, isRead, coins);

    private static DateTime Now(Component view) => view.Clock.Provider.GetUtcNow().UtcDateTime;

    /// <summary>
    /// The remaining time is two days, 172,800 seconds, less the letter's age: 1,500 minutes leave
    /// 172,800 - 90,000 = 82,800. An age above 2,880 minutes would give a negative number.
    /// </summary>
    public static Dictionary<string, object?> Letter(string face, string name, string type, string text, int minutes, string? trade = null)
    {
        // The payload becomes a dictionary first, so that two more keys can be set on it. The key
        // trade_action is there even when its value is null, and tellsActivity is true for the
        // partners type alone.
        Dictionary<string, object?> payload =
            new InboxPayload { subject = name, message = text, avatar_url = face, isAvailable = true }.ToDictionary();
        (payload["trade_action"], payload["tellsActivity"]) = (trade, type == InboxData.PARTNERS_INBOX_TYPE);
        return new()
        {
            ["id"] = name,
            ["entry_type"] = type,
            ["payload"] = payload,
            ["seconds_remaining"] = 172_800 - minutes * 60,
            ["is_new"] = minutes < 30,
            ["avatar"] = face
        };
    }
}
