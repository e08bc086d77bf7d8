namespace Kestrane.Ombrix;

internal static class PicturePlaces
{
    /// <summary>Lets the server choose that picture of a view: the first one that it sends, unless an id is named.</summary>
    public static DynamicImageHolder Holder(this Component view, Image picture, string id = "")
    {
        DynamicImage place = picture.With<DynamicImage>();
        (place.Id, place.image) = (id, picture);
        DynamicImageHolder holder = view.With<DynamicImageHolder>();
        holder.dynamicImages.Add(place);
        return holder;
    }
}
