/*
 * Puts fixed contents into two popups, each method bound by its Sample attribute to the name of
 * the popup it fills. Pictures come from the assets of the popup's own host, and the outcome of
 * Render goes to Forget with a label.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class CharacterSamples
{
    [Sample("characterUnlockPopup")]
    public static void FillFriend(CharacterUnlockPopup popup) => popup.Render(new Dictionary<string, object?>
    {
        ["sprite"] = popup.Host.Assets.GetPicture("rabbit"),
        ["text"] = "Clover"
    }).Forget("Filling a sample");

    [Sample("avatar_selection_popup")]
    public static void FillAvatars(AvatarSelectionPopup popup) => popup.Render(new AvatarSelectionViewModel(
        "Marigold", null, "Avatar/penguin", popup.Host.Assets.NamesWithLabel("Avatar"), IsFree: false, PlayIntroAnimation: false,
        new Dictionary<string, long> { ["GM"] = 100 })).Forget("Filling a sample");
}
