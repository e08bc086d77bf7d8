/*
 * Fills the partner popups: a request, an invitation with suggested friends, and the grand prize
 * at the end. Friend builds the dictionary of one suggested player.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class PartnersSamples
{
    /// <summary>
    /// Without a default avatar, "rabbit" is the only picture name the popup gets. The activity and
    /// the availability are set by separate calls after Render.
    /// </summary>
    [Sample("partners_Approve_Popup")]
    public static void FillRequest(AvatarWithButtonPopup popup)
    {
        popup.Render("rabbit", defaultAvatar: null, "Mina");
        popup.ShowActivity("Active 2 hours ago");
        popup.SetUserAvailability(isUserAvailable: true);
    }

    [Sample("Invite_Partner_Popup")]
    public static void FillInvitation(FriendSuggestionsPopup popup)
    {
        // Tells the handler that no messenger is installed before the lists are rendered, so the
        // sample doesn't depend on the computer it runs on.
        popup.GetInviteHandler().OnMessengerInstalled(isMessengerInstalled: false);
        // Both tasks are already completed, so there is nothing to wait for. The first list is
        // empty; the second shows a player who is unavailable, one who is available but offline,
        // and one who is online.
        popup.RenderRoutine(
            Task.FromResult<List<Dictionary<string, object?>>>([]),
            Task.FromResult<List<Dictionary<string, object?>>>(
                [Friend("Bao", "panda", isAvailable: false), Friend("Otto", "bear"), Friend("Mina", "rabbit", isOnline: true)]))
            .Forget("Filling a sample");
    }

    [Sample("partnersCompletePopup")]
    public static void FillGrandPrize(PartnersCompletePopup popup) =>
        popup.grandPrize.Render(new Dictionary<string, long> { ["CN"] = 80_600, ["GM"] = 3 });

    /// <summary>
    /// The name doubles as the id, so names must differ within a list. By default a friend is
    /// available but offline.
    /// </summary>
    private static Dictionary<string, object?> Friend(string name, string avatar, bool isAvailable = true, bool isOnline = false) => new()
    {
        ["id"] = name,
        ["name"] = name,
        ["avatar"] = avatar,
        ["xp"] = 40,
        ["isAvailable"] = isAvailable,
        ["isOnline"] = isOnline,
        ["logoutTimeStamp"] = new DateTime(2026, 1, 21, 12, 0, 0, DateTimeKind.Utc),
    };
}
