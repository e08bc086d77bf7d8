/*
 * Builds the raid canvas and fills the component's fields, adding the sky after the place so that
 * the clouds lie over a raid's screen.
 */
namespace Kestrane.Ombrix;

internal sealed class MiniGamesCanvasLayout(CanvasGroup others) : CanvasLayout<MiniGamesCanvas>
{
    protected override void Build(Rect root, MiniGamesCanvas canvas)
    {
        // The canvas blocks presses on everything below it.
        root.Fill().Hidden().Tagged("MiniGames").Image("white").Fill().Color = default;
        canvas.others = others;
        canvas.place = root.Area().Fill();
        Rect sky = root.Area().Fill();
        canvas.close = sky.Clouds();
        // The clouds start open, in step with the canvas's closed field, which starts at 0.
        canvas.close(0f);
        canvas.wind = root.Sound("whoosh");
    }
}
