namespace Kestrane.Ombrix;

internal static class EventPictures
{
    /// <summary>A place for one of an event's pictures: for its first one, unless an id is named.</summary>
    public static DynamicImageHolder Holder(this Component view, Image picture, string id = "")
    {
        DynamicImage place = picture.With<DynamicImage>();
        (place.Id, place.image) = (id, picture);
        DynamicImageHolder holder = view.With<DynamicImageHolder>();
        holder.dynamicImages.Add(place);
        return holder;
    }
}
