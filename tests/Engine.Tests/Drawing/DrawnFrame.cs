using SkiaSharp;

namespace Kestrane.Engine.Tests;

/// <summary>The test card as the real window shows it.</summary>
public sealed class DrawnFrame : IDisposable
{
    private SKBitmap? picture;

    public DrawnFrame()
    {
        if (!HasDisplay)
            return;

        string folder = Directory.CreateTempSubdirectory("furrowmint-window-").FullName;
        try
        {
            using GameHost host = new(typeof(DrawnFrame).Assembly, folder, TimeProvider.System);
            host.OnError += (what, _) => Errors.Add(what);
            host.App.WindowSize = new Vector2(540f, 960f);
            host.Scenes.OnLoaded += scene => scene.Add<Photographer>().OnPicture = taken => picture = SKBitmap.Decode(taken.ToPng());
            host.Run("TestCard");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    public List<string> Errors { get; } = [];

    private static bool HasDisplay => !OperatingSystem.IsLinux()
        || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }
        || Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 };

    public SKBitmap Picture
    {
        get
        {
            Assert.SkipWhen(picture is null, "There is no display.");
            return picture;
        }
    }

    public void Dispose() => picture?.Dispose();

    private sealed class Photographer : Component
    {
        private int frames;

        public Action<Picture>? OnPicture { get; set; }

        public override void Update(float deltaTime)
        {
            if (++frames < 4)
                return;

            OnPicture?.Invoke(Host.App.Capture());
            Host.App.Quit();
        }
    }
}
