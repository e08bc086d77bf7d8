namespace Kestrane.Ombrix;

/// <summary>On the middle of the wheel: a press turns it, a long one turns it again and again.</summary>
internal sealed class SpinButtonLayout(string token) : CanvasLayout<PlayButton>
{
    public const float SIZE = 264f;
    private const float HOLD_SECONDS = 0.8f;

    protected override void Build(Rect root, PlayButton button)
    {
        Image face = ActionButtonLayout.AddFace(root, token, "SPIN");
        root.SetScale(SIZE / ActionButtonLayout.SIZE);
        Label word = face.SceneObject.GetAllBelow<Label>().Last();
        button.requiredHoldTime = HOLD_SECONDS;
        button.OnButtonDown.Add(() => ActionButtonLayout.Press(face, isDown: true));
        button.OnButtonReleased.Add(() => ActionButtonLayout.Press(face, isDown: false));
        button.OnInactiveClick.Add(root.Sound("error").Play);
        button.OnInactiveClick.Add(() => ActionButtonLayout.Refuse(face));
        button.OnAutoPlayOn.Add(() => Say("STOP"));
        button.OnAutoPlayOff.Add(() => Say("SPIN"));

        void Say(string text)
        {
            word.Text = text;
            face.Beat();
        }
    }
}
