using Kestrane.Ombrix;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Stage;

/// <summary>Finds what a player could see and press, wherever the game is.</summary>
internal static class Finger
{
    private const float FAINTEST = 0.2f;

    /// <summary>Buttons that take the player's island away, and those that open web pages, for which each time a browser would start.</summary>
    private static readonly string[] forbidden =
        ["LogOut", "DeleteAccount", "Passphrase", "ContactUs", "WithdrawFromPurchase", "PrivacyPolicy", "TermsAndCondition", "loyalty"];

    public static Component[] FindAllowedPresses(this HeadlessGame game) => [.. game.FindPresses().Where(part => IsAllowed(part) && IsSeen(part))];

    /// <summary>Whether a player would find it. What has faded out may still take presses.</summary>
    public static bool IsInReach(Component part) => HeadlessGame.CanClick(part) && IsSeen(part);

    /// <summary>Returns the popup in front, of the board or of an event's scene.</summary>
    public static PopUp? FindFrontPopup(this HeadlessGame game) =>
        game.Host.Scenes.FindAll<Popups>().SelectMany(queue => queue.OpenPopups)
            .LastOrDefault(popup => popup.SceneObject.IsActiveInScene && popup is not DuelForceCeremonyPopup);

    /// <summary>Names a part of the screen by its popup, the objects around it and its text, without countdowns: these change each second.</summary>
    public static string Describe(Component part)
    {
        List<string> names = [];
        for (Transform? at = part.Transform; at is not null && names.Count < 3; at = at.Parent)
            names.Insert(0, at.SceneObject.Name);
        string? text = part.SceneObject.GetAllBelow<Label>()
            .FirstOrDefault(label => label.SceneObject.IsActiveInScene && label.SceneObject.GetAbove<Timer>() == null)?.Text;
        return $"{part.SceneObject.GetAbove<PopUp>()?.id} {string.Join('/', names)} \"{text}\"";
    }

    private static bool IsSeen(Component part)
    {
        float alpha = 1f;
        for (Transform? at = part.Transform; at is not null; at = at.Parent)
            alpha *= at.SceneObject.Get<CanvasGroup>()?.Alpha ?? 1f;
        return alpha > FAINTEST;
    }

    private static bool IsAllowed(Component part) =>
        !forbidden.Any(name => part.SceneObject.Name.Contains(name, StringComparison.OrdinalIgnoreCase)
            || part.SceneObject.GetAbove<BaseButton>()?.id == name);
}
