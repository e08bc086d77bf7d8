namespace Kestrane.Ombrix;

/// <summary>
/// A view that is given a record with pictures. Those with an id below it are its own, see <see cref="PicturePlaces"/>, but for what
/// lies in another such view, which has a record of its own.
/// </summary>
public interface IShowsPictures
{
    /// <summary>All that stands in the view's scene and belongs to nobody else is its own too.</summary>
    bool HasWholeScene => false;
}
