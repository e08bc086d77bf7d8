namespace Kestrane.Ombrix;

/// <summary>The little machine at a pillar's front: a window behind which pictures run by.</summary>
internal sealed class SlotLayout : WorldLayout<Slot>
{
    private const float WINDOW = 78f;
    private const float PICTURE = 64f;

    private static readonly Color gold = new(255, 196, 66), darkGold = new(226, 138, 34);
    private static readonly Mesh frame = new Mesh()
        .Box(new Vector3(1.0f, 0.98f, 0.2f), 0.08f, gold)
        .Add(new Mesh().Box(new Vector3(0.84f, 0.82f, 0.04f), 0.02f, darkGold), new(0f, 0f, -0.1f));

    protected override void Build(Transform root, Slot slot)
    {
        // It looks at the camera, from half under the rim.
        root.Standing(0.51f, -0.86f, -0.51f, yaw: -45f);
        root.Mesh(frame);

        Rect canvas = root.Canvas(WINDOW, WINDOW).Standing(0f, 0f, -0.13f);
        canvas.Image("white").Fill().Color = new Color(255, 244, 214);
        Rect window = canvas.Area().Fill();
        window.With<Mask>();
        slot.imageUnder = window.Image("coin").Sized(PICTURE, PICTURE).At(Spot.Middle, y: WINDOW);
        slot.chosenImages = window.Image("coin").Sized(PICTURE, PICTURE).At(Spot.Middle);
        slot.slotItem.Add(new SlotItem { sprite = root.Host.Assets.GetPicture("coin") });
    }
}
