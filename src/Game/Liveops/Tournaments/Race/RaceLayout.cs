/*
 * Builds the race popup's controls over a 3D stage and hands each one to RacePopup through its
 * fields. RacePopup later fills them with board data and moves them, so this code sets up no
 * player data. A full-screen veil, created last, fades out on opening and back in on closing.
 */
using System.Runtime.CompilerServices;

namespace Kestrane.Ombrix;

[Asset("tournamentRace")]
internal sealed class RaceLayout : CanvasLayout<RacePopup>, IPrepared
{
    private const float SECONDS = 0.15f, VEIL_SECONDS = 0.35f;

    private static readonly Color spray = new(214, 244, 255);

    /// <summary>
    /// Running the static constructor early moves the cost of RaceForms' static data ahead of the
    /// first Build; the runtime runs it once, so repeated calls add nothing.
    /// </summary>
    public void Prepare() => RuntimeHelpers.RunClassConstructor(typeof(RaceForms).TypeHandle);

    protected override void Build(Rect root, RacePopup popup)
    {
        popup.id = "tournamentRace";
        popup.stage = root.SceneObject.Scene.Add(new RaceStageLayout()).Behind(popup);
        root.Fill();

        Rect screen = root.Area().Fill();
        screen.Banner("", "ribbonRace", 660f, out popup.title).At(Spot.Top, y: 20f);
        popup.popupTimer = screen.Countdown().At(Spot.Top, y: 184f);
        popup.infoButton = screen.RoundButton(Look.Info, 96f).At(Spot.TopLeft, 34f, 30f);
        popup.close = screen.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 28f, 24f);

        Rect chip = screen.Row(gap: 14f, padding: new(20f, 12f, 48f, 18f)).Background("chip").At(Spot.BottomLeft, 32f, 56f).PopsIn();
        // Medal, place and prizes all hang under this chip, so RacePopup hides and reveals them
        // together through standing.
        popup.standing = chip;
        popup.medal = chip.Image("medalSilver").Sized(124f, 124f);
        Rect words = chip.Column(gap: -4f);
        popup.place = words.Text("", Look.Caption with { Color = Look.Gold, Size = 36f });
        popup.prizes = words.Prizes(96f);
        popup.horn = root.Sound("win");
        popup.onPedestal = root.Area().At(Spot.Middle).With<PrizeTooltip>();

        // A veil of spray hides the change between the popup and the harbour.
        Image veil = root.Image("white").Fill(Panels.BEYOND);
        veil.Color = spray;
        // The veil still covers the buttons once its alpha is 0, so it has to let presses through.
        veil.IgnoresPresses = true;
        CanvasGroup group = veil.With<CanvasGroup>();
        SoundSource open = root.Sound("splash"), close = root.Sound("close");
        root.With<Animator>().State("In", VEIL_SECONDS).Track(t => group.Alpha = 1f - t).At(0f, open.Play);
        popup.OnClose.Add(() =>
        {
            close.Play();
            // Fade and deactivation share one duration, which keeps the popup until the veil is
            // opaque.
            group.FadeTo(1f, SECONDS);
            popup.Deactivate(SECONDS);
        });
    }
}
