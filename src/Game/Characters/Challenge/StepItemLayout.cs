namespace Kestrane.Ombrix;

/// <summary>A paw that turns golden when the step is done.</summary>
internal sealed class StepItemLayout : CanvasLayout<StepItem>
{
    private const float SIZE = 148f;

    protected override void Build(Rect root, StepItem step)
    {
        Image plate = root.Sized(SIZE, SIZE).Image("stickerAnimal").Fill();
        Image paw = plate.Image("paw").Sized(SIZE * 0.62f, SIZE * 0.62f).At(Spot.Middle, y: 4f);
        Image tick = plate.Image("tick").Sized(64f, 64f).At(Spot.TopRight, -8f, -4f).PopsIn().Hidden();
        step.PurchaseStepButtonPosition = root.Area().At(Spot.Top, y: -76f).Transform;

        step.OnMissionCompletedIdle.Add(() => Finish(isNew: false));
        step.OnMissionCompleted.Add(() => Finish(isNew: true));
        step.OnMissionIncomplete.Add(() => Paint("stickerAnimal", new Color(255, 255, 255, 110)));
        step.OnMissionActive.Add(() => Paint("stickerAnimal", Color.White));
        step.OnMissionProgress.Add(plate.Beat);
        step.OnProgressComplete.Add(() => plate.SmallJoy());

        void Paint(string picture, Color color) => (plate.Picture, paw.Color) = (root.Host.Assets.GetPicture(picture), color);

        void Finish(bool isNew)
        {
            Paint("buttonRoundGold", Color.White);
            tick.Show();
            if (!isNew)
                return;

            tick.PopIn();
            plate.SmallJoy(note: 2);
        }
    }
}
