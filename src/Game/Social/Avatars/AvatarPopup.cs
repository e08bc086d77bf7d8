/*
 * Fills a popup from a dictionary that describes the tapped player, then animates the portrait.
 * Render comes first and sets picture, name and about text. MoveAvatar follows once the popup is
 * open, and reads "origin" from the same dictionary.
 */
namespace Kestrane.Ombrix;

/// <summary>Another player's portrait and name. The face flies in from where it was tapped.</summary>
public class AvatarPopup : PopUp
{
    private const float FLIGHT_SECONDS = 0.35f;

    [SceneData] internal Card avatarCard = null!;
    [SceneData] internal Label playerName = null!, about = null!;

    /// <summary>See <see cref="ISocialAvatarTapHandler"/>.</summary>
    public virtual void Render(Dictionary<string, object?> data)
    {
        playerName.Text = Label.Escape(data.GetValueOrDefault("text") as string ?? "");
        about.Text = data.GetValueOrDefault("about") as string ?? "";
        // An empty line is hidden, so that it takes no part in the popup.
        about.SceneObject.SetActive(about.Text != "");
        if (data.GetValueOrDefault("sprite") is Picture seen)
            avatarCard.SetImage(seen);
        else
            avatarCard.ShowFace(data.GetValueOrDefault("url") as string, data.GetValueOrDefault("default") as Picture);
    }

    /// <summary>Flies the face from "origin" to its place.</summary>
    public void MoveAvatar(Dictionary<string, object?> data)
    {
        // Without a visible starting point there is no flight, and the face just stays in its
        // place.
        if (data.GetValueOrDefault("origin") is not Transform { SceneObject.IsActiveInScene: true } origin)
            return;

        // The card jumps to the tapped face at 0.4 of its size, and both tweens then bring it back
        // to offset zero and full size.
        avatarCard.Transform.Position = avatarCard.Rect.FromWindow(origin.WindowPoint);
        avatarCard.SetScale(0.4f);
        avatarCard.Rect.SlideTo(Vector2.Zero, FLIGHT_SECONDS, Curve.Smooth);
        avatarCard.Transform.ScaleTo(1f, FLIGHT_SECONDS, Curve.OutBack);
    }
}
