namespace Kestrane.Ombrix;

/// <summary>A round plate for a milestone: pale for later ones, golden for the current one, and ticked off when it is reached.</summary>
internal sealed class DiceMilestoneLayout(float size) : CanvasLayout<DiceMilestoneView>
{
    protected override void Build(Rect root, DiceMilestoneView milestone)
    {
        root.Sized(size, size);
        Image plate = root.Image("buttonRound").Fill();
        plate.Image("white").Fill().PictureId("milestone").Picture = null;
        milestone.text = plate.Text("", Look.Number with { Size = size * 0.46f }).At(Spot.Middle, y: 2f);
        Image tick = plate.Image("tick").Sized(size * 0.5f, size * 0.5f).At(Spot.TopRight, size * -0.1f, size * -0.08f).PopsIn().Hidden();

        milestone.OnIdle.Add(() => Paint("buttonRound", isDone: false));
        milestone.OnActive.Add(() => Paint("buttonRoundGold", isDone: false));
        milestone.OnCompleted.Add(() => Paint("stickerGreen", isDone: true));

        void Paint(string picture, bool isDone)
        {
            plate.Picture = root.Host.Assets.GetPicture(picture);
            tick.SceneObject.SetActive(isDone);
        }
    }
}
