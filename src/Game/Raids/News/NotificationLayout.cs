namespace Kestrane.Ombrix;

/// <summary>A notification with the other player's face, what they have done, and a picture of it.</summary>
/// <param name="sign">The picture of what was taken or hit.</param>
/// <param name="seconds">How long the notification stays, unless it is tapped.</param>
internal sealed class NotificationLayout<T>(string sign, float seconds = 3f) : CanvasLayout<T> where T : Notification, new()
{
    private const float WIDTH = 640f, HEIGHT = 96f, FACE = 116f, SIGN = 64f, ANSWER = 172f, LINE = 42f;
    private const float SLIDE_SECONDS = 0.25f, TURN_SECONDS = 0.4f;

    /// <summary>How far the plate slides, to be outside of the widest window.</summary>
    private const float WAY = 1100f;

    protected override void Build(Rect root, T toast)
    {
        root.Sized(WIDTH, HEIGHT).At(Spot.Middle).Background("chip").Hidden();

        // A second layer, as the titles of pages would shine through one.
        root.Image("chip").Fill();
        root.Area().Fill().With<Button>().OnClick.Add(toast.Dismiss);
        toast.image = root.Face(FACE).At(Spot.Left, x: -20f);
        Rect place = root.Area().Sized(SIGN, SIGN).At(Spot.Left, x: FACE - SIGN - 4f, y: -24f);
        Image ring = place.Image("glow").Fill(-40f).Hidden(), picture = place.Image(sign).Fill();
        toast.text = root.Text("", Look.Caption with { Size = 34f, Align = Spot.Left }).Fill(new(FACE + 8f, 2f, ANSWER + 16f, 6f));
        toast.text.IsSentence = true;
        toast.answer = root.Button("", Look.Orange with { Text = Look.Orange.Text with { Size = 36f } }).Sized(ANSWER, 84f).At(Spot.Right, x: 8f);
        toast.deactivate = SLIDE_SECONDS + seconds;

        toast.OnOpen.Add(() =>
        {
            bool hasAnswer = toast.answer.SceneObject.IsActive;
            toast.text.Fill(new(FACE + 8f, 2f, hasAnswer ? ANSWER + 16f : 32f, 6f));
            root.Sized(WIDTH, MathF.Max(HEIGHT, (toast.text.Text.Count(letter => letter == '\n') + 1) * LINE + 12f));
            root.AnchoredPosition = new Vector2(-WAY, 0f);
            root.Show();
            root.SlideTo(Vector2.Zero, SLIDE_SECONDS, Curve.OutBack);
        });
        toast.OnDeactivate.Add(() => Leave().Forget("Hiding a notification"));
        if (toast is AttackNotification attack)
            Wire(attack);

        async Task Leave()
        {
            await root.SlideTo(new Vector2(-WAY, 0f), SLIDE_SECONDS, Curve.InQuad);
            root.Hide();
            toast.IsShown = false;
        }

        void Wire(AttackNotification attack)
        {
            SoundSource shield = root.Sound("shieldRing");
            attack.OnBroken.Add(() => picture.Picture = root.Host.Assets.GetPicture(sign));
            attack.OnBlocked.Add(() =>
            {
                picture.Picture = root.Host.Assets.GetPicture("shield");
                RingOnce(attack, shield).Forget("Animating a shield");
            });
        }

        // Turns the shield once, with light around it.
        async Task RingOnce(AttackNotification attack, SoundSource sound)
        {
            await attack.Clock.GameDelay(SLIDE_SECONDS, attack.UntilDestroyed);
            sound.Play();
            ring.Show();
            Tween turn = picture.Animate(TURN_SECONDS, t => picture.Transform.LocalScale = new Vector3(MathF.Cos(t * MathF.Tau), 1f, 1f));
            await ring.Animate(TURN_SECONDS, t =>
            {
                ring.SetScale(0.6f + 1.2f * t);
                ring.Color = new Color(Color.White, 1f - t);
            }, Curve.OutQuad);
            await turn;
            ring.Hide();
        }
    }
}
