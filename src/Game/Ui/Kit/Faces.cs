using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Round portraits of players.</summary>
internal static class Faces
{
    private const float SHARE = 0.74f;

    public static Card Face(this Component parent, float size = 132f)
    {
        Image frame = parent.Image("avatarFrame").Sized(size, size);
        Card face = frame.With<Card>();
        face.image = frame.Image("unknown").Sized(size * SHARE, size * SHARE).At(Spot.Middle, y: 2f);
        face.image.KeepsAspect = true;
        return face;
    }

    /// <param name="avatar">A picture's name or web address. Null shows the unknown face.</param>
    /// <param name="unknown">Shown until the picture is loaded, and if it can't be.</param>
    public static void ShowFace(this Card face, string? avatar, Picture? unknown = null)
    {
        unknown ??= face.Host.Assets.GetPicture("unknown");
        face.Render(Pictures.Of(face.Host).LoadFace(avatar, unknown), unknown, "").Forget("Showing a face");
    }
}
