namespace Kestrane.Ombrix;

/// <summary>
/// Lets the server replace pictures in layouts. A layout gives a picture an id: <c>panel.Image("gift").PictureId("popup_image")</c>. The
/// same works for the background of a panel, a mesh in the world, and particles; use <see cref="AnimationId"/> for animations. Popups,
/// badges, cards, tooltips, bars, flights and the scenes of events fill the places below them from the "images" of their record. A new
/// kind of view implements <see cref="IShowsPictures"/>, and passes its images to <see cref="ShowPictures"/>. All ids are listed in
/// src/Server/Content/pictures.md.
/// </summary>
public static class PicturePlaces
{
    /// <summary>The pictures that a record brings for its view: that of a prize, an offer or an event.</summary>
    public static IReadOnlyList<Dictionary<string, object?>>? ImagesOf(object? record) =>
        (record as IReadOnlyDictionary<string, object?>)?.GetValueOrDefault("dynamicImages") as IReadOnlyList<Dictionary<string, object?>>;

    /// <summary>The pictures that an event has chosen for a currency in which the offer has a price.</summary>
    public static IReadOnlyList<Dictionary<string, object?>>? OfPrice(IReadOnlyDictionary<string, object?> offer, string currency) =>
        ImagesOf((offer.GetValueOrDefault("prices") as IReadOnlyDictionary<string, object?>)?.GetValueOrDefault(currency));

    /// <summary>The picture of the first of several prizes: its own, or the one that has the name of its kind. Null without prizes.</summary>
    /// <param name="id">The place where it will be shown.</param>
    public static Dictionary<string, object?>? OfFirstPrize(IReadOnlyDictionary<string, object?>? prizes, string id)
    {
        if (prizes is not { Count: > 0 })
            return null;

        (string kind, object? prize) = prizes.First();
        IReadOnlyList<Dictionary<string, object?>>? own = ImagesOf(prize is IReadOnlyList<object?> several ? several[0] : prize);
        Dictionary<string, object?> picture = own?.FirstOrDefault(image => image.GetValueOrDefault("id") is "currency_sprite")
            ?? own?.FirstOrDefault() ?? new() { ["image_address"] = kind };
        return new(picture)
        {
            ["id"] = id,
        };
    }

    /// <summary>
    /// Lets the server replace this picture. The layout's picture is shown until then, and when the server's can't be loaded. A second
    /// call replaces the id.
    /// </summary>
    /// <param name="id">A part of the entry's "id"; empty for the first entry.</param>
    /// <param name="orFirst">Uses the first entry if none has the id.</param>
    /// <param name="border">
    /// The border that isn't stretched, in pixels of the downloaded picture. By default, it gets the corners of the layout's picture.
    /// </param>
    /// <param name="pixelsPerUnit">The resolution of a downloaded picture with a border. The default is 1.</param>
    public static T PictureId<T>(this T part, string id, bool orFirst = false, Insets border = default, float pixelsPerUnit = 0f)
        where T : Component
    {
        DynamicImage place = part.WithOne<DynamicImage>();
        (place.Id, place.orFirst, place.border, place.pixelsPerUnit) = (id, orFirst, border, pixelsPerUnit);
        place.spriteChanger = part.SceneObject switch
        {
            var shown when shown.Get<Cover>() is { } cover => cover,
            var shown when shown.Get<Image>() != null => part.WithOne<UIImageChanger>(),
            var shown when shown.Get<MeshView>() != null => part.WithOne<SpriteRendererChanger>(),
            var shown when shown.Get<Particles>() != null => part.WithOne<ParticleSystemChanger>(),
            var other => throw new ArgumentException($"{other.Name} shows no picture that could have the id \"{id}\"."),
        };
        return part;
    }

    /// <summary>Lets the server choose an <see cref="IAnimation"/> for this part by name.</summary>
    public static T AnimationId<T>(this T part, string id) where T : Component
    {
        DynamicAnimator place = part.With<DynamicAnimator>();
        (place.Id, place.animator) = (id, part.WithOne<Animator>());
        return part;
    }

    /// <summary>
    /// Shows the pictures and animations of a record in their places. Completes when they are loaded, or after a short timeout; slow
    /// ones then appear later.
    /// </summary>
    /// <param name="images">Null changes nothing; an empty list restores the layout's pictures.</param>
    /// <param name="variants">Selects one of several pictures of an entry, by the id of its place.</param>
    /// <returns>The loaded pictures.</returns>
    public static async Task<Picture?[]> ShowPictures<T>(
        this T view, IReadOnlyList<Dictionary<string, object?>>? images, IReadOnlyDictionary<string, long>? variants = null)
        where T : Component, IShowsPictures
    {
        if (images == null || !view.Exists())
            return [];

        if (images.Any(image => image.ContainsKey("address")))
            await view.WithOne<DynamicAnimationHolder>().CreateAssets(images);
        return await view.WithOne<DynamicImageHolder>().CreateAssets(images, variants);
    }

    /// <summary>Restores the layout's pictures where the game's own pictures were chosen.</summary>
    public static void ReleasePictures<T>(this T view) where T : Component, IShowsPictures =>
        view.SceneObject.Get<DynamicImageHolder>()?.UnloadAssets();

    /// <summary>All places with an id that belong to the view on this object.</summary>
    internal static List<T> FindPlaces<T>(this SceneObject view) where T : Component
    {
        bool hasWholeScene = view.Get<IShowsPictures>() is { HasWholeScene: true };
        IEnumerable<T> places = hasWholeScene
            ? view.Transform.Host.Scenes.FindAll<T>(includeHidden: true).Where(place => place.SceneObject.Scene == view.Scene)
            : view.GetAllBelow<T>();
        return [.. places.Where(
            place => place.SceneObject.GetAbove<IShowsPictures>() is Component owner ? owner.SceneObject == view : hasWholeScene)];
    }
}
