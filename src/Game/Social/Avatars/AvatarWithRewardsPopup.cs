/*
 * Adds prizes to the popup that shows another player with buttons. Both public overloads first set
 * the face and name through the inherited Render methods, then wait for ShowPrizes.
 */
namespace Kestrane.Ombrix;

public sealed class AvatarWithRewardsPopup : AvatarWithButtonPopup
{
    [SceneData] internal PrizePanel prizePanel = null!;

    public readonly SceneEvent OnNoPrizeAvailable = new();

    /// <param name="avatarData">Has the keys "sprite" and "text". Without it, the other two arguments are used.</param>
    public async Task Render(
        IReadOnlyDictionary<string, object?>? prizes, Dictionary<string, object?>? avatarData, Picture? defaultAvatar, string text)
    {
        // The avatar data wins as a whole: defaultAvatar and text aren't used to fill keys that it
        // lacks.
        if (avatarData != null)
            Render(avatarData);
        else
            Render("", defaultAvatar, text);
        await ShowPrizes(prizes);
    }

    public async Task Render(IReadOnlyDictionary<string, object?>? prizes, string avatarURL, Picture? defaultAvatar, string text)
    {
        Render(avatarURL, defaultAvatar, text);
        await ShowPrizes(prizes);
    }

    private async Task ShowPrizes(IReadOnlyDictionary<string, object?>? prizes)
    {
        // Only null counts as no prize; an empty dictionary still goes to the panel.
        if (prizes != null)
            await prizePanel.Render(prizes);
        else
            OnNoPrizeAvailable.Raise();
    }
}
