using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The effects of a special moment on a prize, and on the views around it.</summary>
internal abstract class JoyGallery(float seconds, float best, Func<JoyGallery.Stage, Task> play) : CanvasLayout<MotionPage>
{
    protected override void Build(Rect screen, MotionPage page)
    {
        screen.Fill().Background("pageRocket");
        Counter counter = screen.Add(new CounterLayout("strawberry")).At(Spot.TopLeft, 48f, 40f);
        Image prize = screen.Image("chestGoldOpen").Sized(420f, 420f).At(Spot.Middle);
        (page.seconds, page.best) = (seconds, best);
        page.play = () => play(new Stage(screen, prize, counter));
    }

    internal sealed record Stage(Rect Screen, Image Prize, Counter Counter);
}

[Asset("joySmall", Label = "Gallery")]
internal sealed class SmallJoyGallery() : JoyGallery(0.3f, 0.11f, stage =>
{
    stage.Prize.SmallJoy();
    return Task.CompletedTask;
});

[Asset("joyMiddle", Label = "Gallery")]
internal sealed class MiddleJoyGallery() : JoyGallery(1.6f, 0.7f, stage => stage.Prize.MiddleJoy("strawberry", 240, stage.Counter));

[Asset("joyBig", Label = "Gallery")]
internal sealed class BigJoyGallery() : JoyGallery(2.6f, 0.7f, stage =>
{
    stage.Screen.Shout("Jackpot!");
    return stage.Prize.BigJoy();
});
