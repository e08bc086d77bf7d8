using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>
/// The game's drawing "splash" is what is seen first: it is read and painted while the window opens, and stays until everything
/// is painted that the first scene shows.
/// </summary>
internal sealed class Splash : IDisposable
{
    /// <summary>The number of first frames in which nothing slow is done, because a window takes its size only after it was drawn to.</summary>
    public const int QUICK_FRAMES = 2;

    private readonly Task<(SKPicture Picture, Vector2 Size)?> reading;
    private Task<SKBitmap?> painting = Task.FromResult<SKBitmap?>(null);
    private Texture2D? texture;
    private bool isUploaded;

    public Splash(string assets) => reading = Task.Run(() => Read(Path.Combine(assets, "drawings", "splash.svg")));

    /// <summary>Begins to paint it for a window of that size, in pixels.</summary>
    public void Paint(Vector2 window) =>
        painting = Task.Run(async () => await reading is { } drawing ? Paint(drawing.Picture, drawing.Size, window) : null);

    /// <summary>Shows the splash in a window that nothing has drawn to yet. False when that isn't possible.</summary>
    public bool ShowIn(nint window)
    {
        // An error is reported when the picture is needed.
        ((IAsyncResult)painting).AsyncWaitHandle.WaitOne();
        return painting.IsCompletedSuccessfully && painting.GetAwaiter().GetResult() is { } picture && SdlEvents.ShowPicture(window, picture);
    }

    /// <summary>The splash as a texture; null when there is none. The first call waits for it, as there is nothing else to show.</summary>
    public Texture2D? Get(GraphicsDevice device)
    {
        if (isUploaded)
            return texture;

        isUploaded = true;
        using SKBitmap? picture = painting.GetAwaiter().GetResult();
        if (picture is null)
            return null;

        texture = new Texture2D(device, picture.Width, picture.Height);
        texture.SetData(picture.Bytes);
        return texture;
    }

    public void Dispose() => texture?.Dispose();

    private static (SKPicture Picture, Vector2 Size)? Read(string file)
    {
        if (!File.Exists(file))
            return null;

        DrawingSource drawing = new(File.ReadAllText(file));
        using SKPictureRecorder recorder = new();
        if (!drawing.Draw(recorder.BeginRecording(SKRect.Create(drawing.Width, drawing.Height))))
            return null;

        return (recorder.EndRecording(), new(drawing.Width, drawing.Height));
    }

    /// <summary>The drawing is larger than the design. In a wide window it goes on at both sides as its edges are.</summary>
    private static SKBitmap Paint(SKPicture drawing, Vector2 size, Vector2 window)
    {
        SKBitmap picture = new(new SKImageInfo((int)window.X, (int)window.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(picture);
        float scale = Canvases.FindPixelsPerUnit(window);
        canvas.Translate(window.X / 2f, window.Y / 2f);
        canvas.Scale(scale);
        canvas.Translate(size.X / -2f, size.Y / -2f);
        canvas.DrawPicture(drawing);
        canvas.ResetMatrix();
        int beside = (int)MathF.Ceiling((window.X - size.X * scale) / 2f), right = picture.Width - beside;
        if (beside > 0)
        {
            Stretch(column: beside, SKRect.Create(beside, picture.Height));
            Stretch(column: right - 1, SKRect.Create(right, 0, beside, picture.Height));
        }

        return picture;

        void Stretch(int column, SKRect over) =>
            canvas.DrawBitmap(picture, SKRect.Create(column, 0, 1, picture.Height), over, SKSamplingOptions.Default);
    }
}
