using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

internal static class SocialSamples
{
    private static readonly (string Name, string Face)[] people =
    [
        ("Mira", "rabbit"), ("Captain Pip", "penguin"), ("Odo", "bear"), ("Lotta", "koala"), ("Fern", "frog"), ("Hugo of the hills", "hedgehog"),
        ("Tilda", "cat"), ("Bruno", "panda"), ("Wim", "owl"), ("Sol", "lion"), ("Quill", "tiger"), ("Bramble", "pig"),
    ];

    /// <summary>Any number of them; lists begin with their last entry.</summary>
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
        }.ToDictionary()) { ["is_new"] = i == 3 }),
    ];

    [Sample("friendsListPopup")]
    public static void FillFriends(FriendSuggestionsPopup popup) => popup.RenderRoutine(
        Task.FromResult(Players(6, Now(popup), "other")), Task.FromResult(Players(9, Now(popup)))).Forget("Filling a sample");

    [Sample("InboxPopup")]
    public static void FillInbox(InboxPopup popup) => popup.RenderRoutine(
    [
        Letter("owl", "Professor Hoot", InboxData.INVITE_INBOX_TYPE, "wants to be your friend", 1500),
        Letter("frog", "Quill", InboxData.TRADING_INBOX_TYPE, "sends you a Shell card", 190, "collect"),
        Letter("bear", "Odo", InboxData.TRADING_INBOX_TYPE, "needs your Owl card", 20, "send"),
        Letter("rabbit", "Mina", InboxData.INVITE_INBOX_TYPE, "wants to be your friend", 0),
    ]).Forget("Filling a sample");

    [Sample("friendRequestApprovalPopup")]
    public static void FillRequest(AvatarWithButtonPopup popup) => popup.Render("rabbit", null, "Mina");

    [Sample("avatarPopup")]
    [Sample("friendDeletePopup")]
    public static void FillAvatar(AvatarPopup popup) => popup.Render(AvatarTap.Describe(popup, "Captain Pip", "penguin", null, about: "Active 2 hours ago"));

    private static DateTime Now(Component view) => view.Clock.Provider.GetUtcNow().UtcDateTime;

    private static Dictionary<string, object?> Letter(string face, string name, string type, string text, int minutes, string? trade = null)
    {
        Dictionary<string, object?> payload = new InboxPayload { subject = name, message = text, avatar_url = face, isAvailable = true }.ToDictionary();
        payload["trade_action"] = trade;
        return new()
        {
            ["id"] = name,
            ["entry_type"] = type,
            ["payload"] = payload,
            ["seconds_remaining"] = 100_000,
            ["seconds_since"] = minutes * 60,
            ["is_new"] = minutes < 30,
            ["avatar"] = face
        };
    }
}
