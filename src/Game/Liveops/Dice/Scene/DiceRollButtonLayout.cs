namespace Kestrane.Ombrix;

/// <summary>Where the main board has its own: a press throws the dice, a long one throws them again and again.</summary>
internal sealed class DiceRollButtonLayout : CanvasLayout<PlayButton>
{
    private const float HOLD_SECONDS = 1f;

    protected override void Build(Rect root, PlayButton button)
    {
        Image face = ActionButtonLayout.AddFace(root, "DS", "ROLL");
        Label word = face.SceneObject.GetAllBelow<Label>().Last();
        button.requiredHoldTime = HOLD_SECONDS;
        button.autoText = root.Text("hold for auto", Look.Caption with { Size = 28f }).At(Spot.Top, y: -34f).Hidden();
        button.OnButtonDown.Add(() => ActionButtonLayout.Press(face, isDown: true));
        button.OnButtonReleased.Add(() => ActionButtonLayout.Press(face, isDown: false));
        button.OnInactiveClick.Add(root.Sound("error").Play);
        button.OnInactiveClick.Add(() => ActionButtonLayout.Refuse(face));
        button.OnAutoPlayOn.Add(() => Say("STOP"));
        button.OnAutoPlayOff.Add(() => Say("ROLL"));

        void Say(string text)
        {
            word.Text = text;
            face.Beat();
        }
    }
}
