using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>
/// The game's drawing "splash" is what is seen first: it is painted while the window opens, and stays until everything is
/// painted that the first scene shows.
/// </summary>
internal sealed class Splash : IDisposable
{
    /// <summary>Nothing slow is done in them: a window takes its size only after it was drawn to.</summary>
    public const int QUICK_FRAMES = 2;

    private readonly Task<SKBitmap?> painting;
    private Texture2D? texture;
    private bool isUploaded;

    public Splash(string assets, Vector2 window) =>
        painting = Task.Run(() => Paint(Path.Combine(assets, "drawings", "splash.svg"), window));

    /// <summary>Waits for it the first time, as there is nothing else to show. Null when there is none.</summary>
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

    /// <summary>The drawing is larger than the design. In a wide window it goes on at both sides as its edges are.</summary>
    private static SKBitmap? Paint(string file, Vector2 window)
    {
        if (!File.Exists(file))
            return null;

        DrawingSource drawing = new(File.ReadAllText(file));
        SKBitmap picture = new(new SKImageInfo((int)window.X, (int)window.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(picture);
        float scale = Canvases.FindPixelsPerUnit(window);
        canvas.Translate(window.X / 2f, window.Y / 2f);
        canvas.Scale(scale);
        canvas.Translate(drawing.Width / -2f, drawing.Height / -2f);
        if (!drawing.Draw(canvas))
            return null;

        canvas.ResetMatrix();
        int beside = (int)MathF.Ceiling((window.X - drawing.Width * scale) / 2f), right = picture.Width - beside;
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
