namespace Kestrane.Ombrix;

/// <summary>Signs and speech bubbles for things and figures in the world.</summary>
internal static class Signs
{
    /// <summary>The height above the ground of the thing, such as a tile.</summary>
    private const float HEIGHT = 0.24f;

    private const float HEAD = 1.22f;

    /// <summary>
    /// Shows a picture with a number, or a larger picture without one. All signs of a stage share one canvas, which keeps them cheap to
    /// draw.
    /// </summary>
    public static Sign Sign(this Component thing, string picture, long amount = 0, float height = HEIGHT, float size = 1f) =>
        AddSign(thing, height, size, sign => sign.Show(picture, amount));

    /// <summary>A place on the thing for a picture that the server chooses; see <see cref="PicturePlaces.PictureId"/>.</summary>
    /// <param name="side">The side length in metres.</param>
    public static Cover Cover(this Component thing, float side)
    {
        MeshView sheet = thing.Mesh(new Mesh().Sheet(side, side, Color.White), new Material()).Hidden();
        Cover cover = sheet.With<Cover>();
        cover.sheet = sheet;
        return cover;
    }

    /// <summary>Shows a speech bubble until the next text or <see cref="Speech.End"/>.</summary>
    /// <param name="ceiling">The distance that the bubble keeps from the screen's upper edge.</param>
    /// <param name="sides">The same for the left and the right edge.</param>
    public static Speech Says(this Component figure, string text, float height = HEAD, float ceiling = 0f, float sides = 0f)
    {
        // Callers needn't check whether the figure still exists.
        if (!figure.Exists())
            return new Speech();

        Speech speech = figure.WithOne<Speech>();
        speech.camera = figure.SceneObject.GetAbove<StageView>()?.camera ?? figure.Host.Scenes.Find<Camera>();
        (speech.height, speech.ceiling, speech.sides) = (height, ceiling, sides);
        speech.Say(text);
        return speech;
    }

    public static Sign PrizeSign(this Component thing, IReadOnlyDictionary<string, object?> prize, float height = HEIGHT, float size = 1f) =>
        AddSign(thing, height, size, sign => sign.Show(prize));

    private static Sign AddSign(Component thing, float height, float size, Action<Sign> show)
    {
        StageView stage = thing.SceneObject.GetAbove<StageView>() ?? throw new InvalidOperationException($"{thing.SceneObject.Name} is on no stage.");
        SignCanvas canvas = stage.SceneObject.Get<SignCanvas>() ?? AddCanvas(stage);
        Sign sign = canvas.root.Add<Sign>().Sized(size * Ombrix.Sign.SIZE, size * Ombrix.Sign.SIZE);
        (sign.thing, sign.height, sign.size) = (thing.Transform, height, size);
        show(sign);
        sign.Follow(stage.camera.Transform, hasViewMoved: true);
        canvas.signs.Add(sign);
        return sign;
    }

    private static SignCanvas AddCanvas(StageView stage)
    {
        SignCanvas canvas = stage.With<SignCanvas>();
        canvas.stage = stage;
        canvas.root = stage.Canvas(1f, 1f);
        return canvas;
    }
}
