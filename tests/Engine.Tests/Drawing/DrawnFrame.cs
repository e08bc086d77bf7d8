using SkiaSharp;

namespace Kestrane.Engine.Tests;

/// <summary>Pictures of the test card, captured from the real window.</summary>
public sealed class DrawnFrame : IDisposable
{
    private SKBitmap? picture, later, last;

    public DrawnFrame()
    {
        if (!HasDisplay)
            return;

        using RealScreen screen = new();
        string folder = Directory.CreateTempSubdirectory("furrowmint-window-").FullName;
        try
        {
            using GameHost host = new(typeof(DrawnFrame).Assembly, folder, TimeProvider.System);
            host.OnError += (what, _) => Errors.Add(what);
            host.App.WindowSize = new Vector2(540f, 960f);
            host.Scenes.OnLoaded += scene => scene.Add<Photographer>().OnPicture = Keep;
            host.Run("TestCard");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    public List<string> Errors { get; } = [];

    public static bool HasDisplay => !OperatingSystem.IsLinux()
        || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }
        || Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 };

    public SKBitmap Picture => Take(picture);

    /// <summary>The window after the cubes were removed, another one was added out of view, and the film has gone on.</summary>
    public SKBitmap Later => Take(later);

    /// <summary>The window after more large pictures were shown below the card than the textures can hold.</summary>
    public SKBitmap Last => Take(last);

    public void Dispose()
    {
        picture?.Dispose();
        later?.Dispose();
        last?.Dispose();
    }

    private static SKBitmap Take(SKBitmap? picture)
    {
        Assert.SkipWhen(picture is null, "There is no display.");
        return picture;
    }

    private void Keep(Picture taken)
    {
        SKBitmap bitmap = SKBitmap.Decode(taken.ToPng());
        if (picture is null)
            picture = bitmap;
        else if (later is null)
            later = bitmap;
        else
            last = bitmap;
    }

    private sealed class Photographer : Component
    {
        private const int LAST_FRAME = 80;

        private int frames;

        public Action<Picture>? OnPicture { get; set; }

        public override void Update(float deltaTime)
        {
            frames++;
            if (frames is 4 or 8 or LAST_FRAME)
                OnPicture?.Invoke(Host.App.Capture());
            if (frames >= 8)
                ShowLarge(Host.Assets.GetPicture("dot").Cut(frames, 0, 20, 20));
            if (frames == LAST_FRAME)
                Host.App.Quit();
            if (frames != 4)
                return;

            foreach (MeshView cube in Host.Scenes.FindAll<MeshView>())
                cube.SceneObject.Destroy();
            Image film = Host.Scenes.FindByName(TestCard.FILM)!.Get<Image>()!;
            film.Picture = film.Picture!.GetNext(TestCard.Photograph(Color.Blue))!.GetNext(TestCard.Photograph(Color.Lime));
            SceneObject.Scene.Add<Transform>().Mesh(new Mesh().Box(Vector3.One, 0f, Color.Lime), new Material()).Standing(0f,
                0f, -500f);
        }

        private void ShowLarge(Picture picture)
        {
            Image film = Host.Scenes.FindByName(TestCard.FILM)!.Get<Image>()!;
            film.Picture = picture;

            // Pictures of the larger size each get a texture of their own.
            float side = frames % 4 == 0 ? 3800f : 860f;
            film.Sized(side, side).At(Spot.TopLeft, 0f, 300f);

            // Only a capture waits until the picture is painted.
            Host.App.Capture();
        }
    }
}
