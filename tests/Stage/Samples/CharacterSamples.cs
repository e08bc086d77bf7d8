using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class CharacterSamples
{
    [Sample("avatar_selection_popup")]
    public static void FillAvatars(AvatarSelectionPopup popup) => popup.Render(new AvatarSelectionViewModel(
        "Marigold", null, "Avatar/penguin", popup.Host.Assets.NamesWithLabel("Avatar"), IsFree: false, PlayIntroAnimation: false,
        new Dictionary<string, long> { ["GM"] = 100 })).Forget("Filling a sample");
}
