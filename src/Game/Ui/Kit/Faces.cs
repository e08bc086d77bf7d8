using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Players, seen from the front in a round frame.</summary>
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

    /// <param name="avatar">A picture's name or web address. Without one, nobody knows the face.</param>
    /// <param name="unknown">Seen until the picture is there, and where it can't be had.</param>
    public static void ShowFace(this Card face, string? avatar, Picture? unknown = null)
    {
        unknown ??= face.Host.Assets.GetPicture("unknown");
        face.Render(Pictures.Of(face.Host).LoadSprite(avatar, unknown), unknown, "").Forget("Showing a face");
    }
}
