/*
 * Opens the popup for a tapped face, the default one unless the data names another.
 */
using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

public sealed class AvatarTapHandler(Popups popUps)
{
    /// <param name="data">See <see cref="ISocialAvatarTapHandler"/>. The key "popup" selects another popup.</param>
    public void AvatarTapped(Dictionary<string, object?> data) => Open(data).Forget("Showing another player");

    private async Task Open(Dictionary<string, object?> data)
    {
        string id = data.GetValueOrDefault("popup") as string ?? SocialAvatarManager.DEFAULT_SOCIAL_AVATAR_POPUP;
        if (await popUps.FindAsync(id) is not AvatarPopup popup)
            return;

        // Render runs before Open, so the old player never shows. MoveAvatar runs after it, when
        // the popup is in place.
        popup.Render(data);
        await popUps.Open(popup);
        popup.MoveAvatar(data);
    }
}
