namespace Kestrane.Ombrix;

/// <summary>
/// How the server chooses what is seen. A layout gives a picture its id: <c>panel.Image("gift").PictureId("popup_image")</c>, and so it
/// goes for the background of a panel, a mesh of the world and particles; <see cref="AnimationId"/> is for what moves. Nothing else is
/// needed: popups, badges, cards, tooltips, bars, flights and the scenes of events find the ids below them when they are given their
/// record's "images". A new kind of view names <see cref="IShowsPictures"/>, and hands them to <see cref="ShowPictures"/>. All ids
/// there are stand in src/Server/Content/pictures.md.
/// </summary>
public static class PicturePlaces
{
    /// <summary>
    /// Lets the server choose that picture. Until it does, and where its own can't be had, the layout's is seen. A later id takes the
    /// place of an earlier one.
    /// </summary>
    /// <param name="id">A piece of the entry's "id" is enough; empty for the first entry.</param>
    /// <param name="orFirst">Where no entry has the id, the first one is meant.</param>
    /// <param name="border">
    /// What keeps its size when a downloaded picture is stretched, in its own pixels. Unless set, its corners are those of the layout's.
    /// </param>
    /// <param name="pixelsPerUnit">With a border: how fine the downloaded picture is. 1 unless set.</param>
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

    /// <summary>Lets the server choose how that moves, by the name of an <see cref="IAnimation"/>.</summary>
    public static T AnimationId<T>(this T part, string id) where T : Component
    {
        DynamicAnimator place = part.With<DynamicAnimator>();
        (place.Id, place.animator) = (id, part.WithOne<Animator>());
        return part;
    }

    /// <summary>
    /// Puts the pictures and animations of a record in their places. Ends when they are seen, but doesn't wait for long: a slow one comes
    /// later.
    /// </summary>
    /// <param name="images">Nothing changes without any list; with an empty one, the layout's own pictures are back.</param>
    /// <param name="variants">By the ids of places: which one of several pictures of an entry it is.</param>
    /// <returns>What was found.</returns>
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
        return [.. places.Where(place => place.SceneObject.GetAbove<IShowsPictures>() is Component owner ? owner.SceneObject == view : hasWholeScene)];
    }
}
