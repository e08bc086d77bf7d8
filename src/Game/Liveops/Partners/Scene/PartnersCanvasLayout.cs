/*
 * Builds the canvas of the event's scene in code and stores the parts that are needed later in the
 * fields of PartnersCanvas. Build makes two areas, the lobby over all houses and the hidden one
 * for a single house, and hands each to its own helper. Buttons for leaving and for the lobby
 * raise the canvas's events, while the info buttons are only collected; PartnersSceneManager
 * subscribes to them on arrival. The two small layouts at the end register the scene and the wheel
 * under their asset names.
 */
namespace Kestrane.Ombrix;

/// <summary>The event's title and prizes over all houses; at a single house, the way to its roof and the wheel.</summary>
internal sealed class PartnersCanvasLayout : CanvasLayout<PartnersCanvas>
{
    private const float MARGIN = 28f, BAR_WIDTH = 760f, POINTS_WIDTH = 190f, FACE = 104f, NAME_HEIGHT = 46f;

    /// <summary>The width of the lobby's foot. The counter of the wheel's currency is beside it.</summary>
    private const float FOOT_WIDTH = 780f;

    protected override void Build(Rect screen, PartnersCanvas canvas)
    {
        screen.Fill();
        // This group holds only the lobby. The area of a single house is added to the screen
        // beside it, so the group's state doesn't reach the buttons there.
        canvas.controls = screen.Area().Fill().With<CanvasGroup>();
        canvas.lobby = canvas.controls.Area().Fill();
        canvas.miniGame = screen.Area().Fill().Hidden();
        canvas.countdown = screen.Countdown().At(Spot.TopRight, MARGIN, 172f);
        AddLobby(canvas.lobby, canvas);
        AddMiniGame(canvas.miniGame, canvas);
        // The scene starts locked. PartnersSceneManager.Press ignores houses while this is false,
        // and Introduce unlocks the canvas when the introduction is over.
        canvas.controls.IsInteractable = false;
        canvas.popUps = screen.Area().Fill().With<Popups>();
    }

    private static void AddLobby(Rect lobby, PartnersCanvas canvas)
    {
        lobby.Banner("Barn raising", "ribbonPartners", 640f).At(Spot.Top, y: 24f);
        canvas.infoButtons.Add(lobby.RoundButton(Look.Info, 108f).At(Spot.TopLeft, MARGIN, 44f));
        canvas.backButton = lobby.RoundButton(Look.Cross, 108f).At(Spot.TopRight, MARGIN, 44f);
        canvas.backButton.OnClick.Add(canvas.OnBackClicked.Raise);
        canvas.LeaveEarlyBy(canvas.backButton);

        Rect foot = lobby.Area().Sized(FOOT_WIDTH, 200f).At(Spot.BottomLeft, MARGIN, MARGIN);
        Rect prize = foot.Row(gap: 20f, padding: new(24f, 10f, 40f, 18f)).Background("chip").At(Spot.BottomLeft);
        canvas.grandPrizePanel = prize.PrizesWithin(116f, 400f);
        canvas.grandPrizeText = prize.Text("", Look.Caption with { Color = Look.Gold, Size = 36f });
        canvas.lobbyTokens = lobby.Add(new CounterLayout(Currencies.PARTNERS_SPINS, width: 220f, pictureId: "currency_sprite"))
            .At(Spot.BottomRight, MARGIN, MARGIN);
    }

    private static void AddMiniGame(Rect game, PartnersCanvas canvas)
    {
        canvas.progressBar = game.Add(new MilestoneScrollLayout("Partners", Currencies.PARTNERS_POINTS, BAR_WIDTH)).At(Spot.TopLeft, MARGIN, 20f);
        Rect buttons = game.Row(gap: 16f).At(Spot.TopRight, MARGIN, 44f);
        canvas.infoButtons.Add(buttons.RoundButton(Look.Info, 108f));
        canvas.lobbyButton = buttons.RoundButton(Look.Back, 108f);
        canvas.lobbyButton.OnClick.Add(canvas.OnLobbyClicked.Raise);

        (canvas.userFace, canvas.userName, canvas.userScoreCounter) = AddScore(game, Spot.TopLeft, 236f);
        (canvas.partnerFace, canvas.partnerName, canvas.partnerScoreCounter) = AddScore(game, Spot.TopRight, 252f);
        canvas.PutWheel(new PartnersWheelLayout());
    }

    /// <summary>Adds a builder's face and name, with the planks that they have brought.</summary>
    private static (Card Face, Label Name, Counter Score) AddScore(Rect game, Spot spot, float y)
    {
        // The area is 190 + 104 / 2 = 242 wide. The face takes the left 104 and the 190 wide chip
        // begins at 52, so the face covers the chip by half its own width.
        Rect chip = game.Area().Sized(POINTS_WIDTH + FACE / 2f, FACE).At(spot, MARGIN, y);
        Counter score = chip.Image("chip").Sized(POINTS_WIDTH, 84f).At(Spot.Right).With<Counter>();
        score.text = score.Text("0", Look.Number).At(Spot.Middle, 18f, 2f);
        Card face = chip.Face(FACE).At(Spot.Left);
        score.OnBeat.Add(face.Beat);
        // The negative offset hangs the name by its own height below the chip's area.
        Label name = chip.Text("", Look.Caption).Sized(POINTS_WIDTH + FACE / 2f, NAME_HEIGHT).At(Spot.Bottom, y: -NAME_HEIGHT);
        name.IsOneLine = true;
        return (face, name, score);
    }
}

/// <summary>
/// PartnersSceneManager.SceneId repeats this name, so the two must change together.
/// </summary>
[Asset("Minigame-Partners")]
internal sealed class PartnersSceneLayout() : EventSceneLayout<PartnersCanvas>(new PartnersCanvasLayout());

[Asset(NAME)]
internal sealed class PartnersWheelLayout() : WheelControlsLayout("Partners", Currencies.PARTNERS_SPINS, Currencies.PARTNERS_POINTS)
{
    public const string NAME = "Partners/Wheel";
}
