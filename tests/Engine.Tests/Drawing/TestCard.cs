using SkiaSharp;

namespace Kestrane.Engine.Tests;

/// <summary>Shows one element of each kind that is drawn differently, in a window of 540 x 960 pixels, where two units are a pixel.</summary>
[Asset("TestCard")]
internal sealed class TestCard : SceneLayout
{
    public const string FILM = "film";

    private static readonly Mesh cube = new Mesh().Box(new Vector3(2f), 0f, Color.Lime);

    protected override void Build(Scene scene)
    {
        Camera camera = scene.Add<Camera>();
        camera.Background = Color.Black;
        scene.Add<Transform>().Mesh(cube, Glowing(Color.White)).Standing(0f, 0f, 8f);
        scene.Add<Transform>().Mesh(cube, Glowing(Color.Red)).Standing(0f, 0f, 12f);

        Material covered = Glowing(Color.Red);
        covered.Texture = scene.Host.Assets.GetPicture("white");
        scene.Add<Transform>().Mesh(cube, covered).Standing(0f, -2f, 8f).Transform.LocalScale = new Vector3(0.25f);

        Rect canvas = scene.AddCanvas("Card");
        Patch(canvas, 0, Color.Red).FillAmount = 0.5f;
        Image slice = Patch(canvas, 1, Color.Red);
        (slice.FillAmount, slice.FillShape) = (0.25f, FillShape.Clockwise);

        Rect window = Place(canvas.Area(), 2);
        window.With<Mask>().Padding = new Insets(Left: 50f);
        White(window, Color.Red).Sized(400f, 400f);

        Rect hole = Place(canvas.Area(), 3);
        hole.With<Mask>().Shape = canvas.Host.Assets.GetPicture("dot");
        White(hole, Color.Red).Sized(100f, 100f);

        Rect surroundings = Place(canvas.Area(), 4);
        surroundings.With<Mask>().Shape = canvas.Host.Assets.GetPicture("dot");
        White(surroundings, Color.Red).Sized(100f, 100f).IsOutsideMask = true;

        Patch(canvas, 5, Color.Red).With<CanvasGroup>().Alpha = 0.5f;
        TextStyle thick = new("LilitaOne", 100f, Color.Red) { Outline = Color.Blue, OutlineWidth = 10f };
        Place(canvas.Text("I", thick), 6);
        Place(canvas.Image("there is no such picture"), 7);

        Image film = canvas.Add<Image>(FILM).Sized(100f, 100f).At(Spot.TopLeft, 20f, 300f);
        film.Picture = Picture.Decode(Photograph(Color.Red));
    }

    public static byte[] Photograph(Color color, int side = 50)
    {
        using SKBitmap bitmap = new(side, side);
        bitmap.Erase(new SKColor(color.R, color.G, color.B));
        using SKData file = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    /// <summary>Puts an element in one of eight places of 100 x 100 units, in a row near the top.</summary>
    private static T Place<T>(T what, int place) where T : Component => what.Sized(100f, 100f).At(Spot.TopLeft, 20f + place * 120f, 100f);

    private static Image Patch(Rect canvas, int place, Color color) => Place(White(canvas, color), place);

    private static Image White(Rect parent, Color color)
    {
        Image image = parent.Image("white");
        image.Color = color;
        return image;
    }

    private static Material Glowing(Color color)
    {
        Material material = new() { Color = color };
        material.SetNumber(Material.GLOW, 1f);
        return material;
    }
}
