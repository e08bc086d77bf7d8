using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The words that appear at special moments, on all backgrounds on which they must be readable.</summary>
[Asset("shouts", Label = "Gallery")]
internal sealed class ShoutGallery : CanvasLayout<MotionPage>
{
    protected override void Build(Rect screen, MotionPage page)
    {
        Rect grounds = screen.Fill().Column().Fill();
        (string Ground, string Word, Weight Weight)[] words =
        [
            ("sky", "Too long!", Weight.Remark), ("pageSet6", "Good", Weight.Good), ("pageAnimal", "Great!", Weight.Great),
            ("pageStore", "Perfect!", Weight.Perfect), ("pageWheel", "Jackpot!", Weight.Jackpot),
        ];
        foreach ((string ground, string word, Weight weight) in words)
        {
            Rect place = grounds.Area().Grow().Background(ground);
            place.With<Mask>();
            page.play += () =>
            {
                place.Shout(word, weight);
                place.Transform.Find(ShoutLayout.NAME)!.At(Spot.Middle);
                return Task.CompletedTask;
            };
        }

        (page.seconds, page.best) = (1.2f, 0.5f);
    }
}
