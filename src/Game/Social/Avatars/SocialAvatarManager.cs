/*
 * Listens to the tap events of several player lists and keeps the id from the latest tap. Handlers
 * come from the scene data in Created, or later through AddTapHandler, and Destroyed unsubscribes
 * them all.
 */
namespace Kestrane.Ombrix;

/// <summary>Remembers the player whose face was tapped last in a popup's lists.</summary>
public sealed class SocialAvatarManager : Component
{
    public const string DEFAULT_SOCIAL_AVATAR_POPUP = "avatarPopup";

    [SceneData] internal List<ISocialAvatarTapHandler> socialAvatarHandlers = [];

    /// <summary>
    /// Holds each handler that was subscribed, including those added later, so that
    /// ClearTapHandlers can undo every subscription.
    /// </summary>
    private readonly List<ISocialAvatarTapHandler> iSocialAvatarTapHandlers = [];

    /// <summary>Empty when the list doesn't know the players' ids.</summary>
    public string CurrentDisplayedUserID { get; private set; } = "";

    public override void Created()
    {
        base.Created();
        foreach (ISocialAvatarTapHandler handler in socialAvatarHandlers)
            AddTapHandler(handler);
    }

    public void AddTapHandler(ISocialAvatarTapHandler handler)
    {
        handler.onAvatarTapped += Remember;
        iSocialAvatarTapHandlers.Add(handler);
    }

    public void ClearTapHandlers()
    {
        foreach (ISocialAvatarTapHandler handler in iSocialAvatarTapHandlers)
            handler.onAvatarTapped -= Remember;
        iSocialAvatarTapHandlers.Clear();
    }

    public override void Destroyed()
    {
        ClearTapHandlers();
        base.Destroyed();
    }

    /// <summary>
    /// A tap without an id resets the property, so that the id of an earlier player isn't taken for
    /// this one's.
    /// </summary>
    private void Remember(Dictionary<string, object?> tapped) => CurrentDisplayedUserID = tapped.GetValueOrDefault("id") as string ?? "";
}
