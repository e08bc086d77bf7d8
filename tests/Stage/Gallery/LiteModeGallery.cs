using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The controls over the board in lite mode.</summary>
[Asset("liteMode", Label = "Gallery")]
internal sealed class LiteModeGallery : CanvasLayout<Animator>
{
    protected override void Build(Rect screen, Animator view)
    {
        screen.Fill();
        Router router = screen.Add(new HudLayout());
        view.State("Shown", 0.1f).At(0f, () =>
        {
            TurnSamples.FillHud(router);
            router.stepsTimer.StopTimer(hideTimer: true);
            router.steps.SetValue(50, 0);
            router.betButton.Hide();
            router.autoPlayBar.HideBar();
            router.exitLiteModeBadge.Show();
            router.buildButton.EnterLiteMode(30);
        });
    }
}
