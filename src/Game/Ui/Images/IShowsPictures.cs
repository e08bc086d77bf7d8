namespace Kestrane.Ombrix;

/// <summary>
/// A view with a record of pictures. It owns the picture places below it (see <see cref="PicturePlaces"/>), except those inside another
/// such view.
/// </summary>
public interface IShowsPictures
{
    /// <summary>Whether the view also owns all places in its scene that belong to no other view.</summary>
    bool HasWholeScene => false;
}
