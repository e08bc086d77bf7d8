/*
 * Fills the popups about revenge from a single sample attack, or with a plain text when there is
 * nobody to list.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

internal static class AttackSamples
{
    /// <summary>
    /// Both lists come from this one instance, so a change to it shows in both popups.
    /// </summary>
    private static readonly SampleAttack attack = new(AttackState.HitIslandItem);

    [Sample("friendsPopup")]
    public static void FillFriends(FriendsRevengePopup popup) => popup.Render(attack.friendsList);

    [Sample("revengePopup")]
    public static void FillAttackers(FriendsRevengePopup popup) => popup.Render(attack.revengeList);

    [Sample("noUsersToRevengePopup")]
    public static void FillNobody(PopUp popup) => popup.bodyTextHolder!.SetText("No users to revenge");
}
