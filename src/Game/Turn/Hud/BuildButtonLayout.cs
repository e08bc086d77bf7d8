namespace Kestrane.Ombrix;

/// <summary>The build button, at the right thumb. While it is held down, the bridge grows.</summary>
internal sealed class BuildButtonLayout : CanvasLayout<PlayButton>
{
    public const float SIZE = ActionButtonLayout.SIZE;

    protected override void Build(Rect root, PlayButton button)
    {
        Image face = ActionButtonLayout.AddFace(root, "hammer", "BUILD");

        // The energy ring covers the rim of the button's face, without the shadow below it.
        Image energy = face.Image("buildEnergy").Fill(new(Bottom: ActionButtonLayout.SHADOW));
        energy.FillShape = FillShape.Clockwise;
        button.fillAnimation = energy.With<fillAnimation>();
        button.fillAnimation.imageToFill = energy;
        button.fillAnimation.Set(0);

        root.With<EarlyPress>().button = button;
        root.With<BuildKey>().button = button;
        ReadyLook look = root.With<ReadyLook>();
        (look.button, look.face) = (button, face);
        button.OnButtonDown.Add(() => ActionButtonLayout.Press(face, isDown: true));
        button.OnButtonReleased.Add(() => ActionButtonLayout.Press(face, isDown: false));
        button.OnInactiveClick.Add(root.Sound("error").Play);
        button.OnInactiveClick.Add(() => ActionButtonLayout.Refuse(face));
    }
}
