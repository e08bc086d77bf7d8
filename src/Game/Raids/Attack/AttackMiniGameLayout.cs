namespace Kestrane.Ombrix;

/// <summary>
/// The opponent's name is at the top, the buttons for other targets are small and at the bottom, and the prize for a hit is near the player's
/// thumb.
/// </summary>
[Asset("attackMiniGame")]
internal sealed class AttackMiniGameLayout : CanvasLayout<AttackMiniGame>
{
    protected override void Build(Rect screen, AttackMiniGame attack)
    {
        screen.Fill();
        attack.stage = screen.SceneObject.Scene.Add(new AttackStageLayout()).Behind(attack);
        screen.Area().Fill().With<Opening>();
        attack.fastForward = screen.Area().Fill().With<FastForward>().Hidden();

        attack.hand = screen.Area().Hidden();
        attack.hand.TappingHand().At(Spot.Middle, 30f, -40f);

        attack.neighbour = screen.Add(new NamePlateLayout()).At(Spot.Top, y: 32f).PopsIn().Hidden();
        attack.neighbour.OpensOwner(() => attack.popUps);
        attack.topPanel = screen.Add(new MiniGameTopPanelLayout()).At(Spot.BottomLeft, 24f, 40f).PopsIn().Hidden();
        attack.homeButton = screen.SmallButton("Home", Look.Grey).At(Spot.BottomLeft, 24f, 232f).PopsIn().Hidden();
        attack.prize = screen.Add(new LootLayout(width: 460f)).At(Spot.BottomRight, 36f, 44f).PopsIn().Hidden();
        attack.score = screen.Add(new LootLayout()).At(Spot.Bottom, y: 200f).PopsIn().Hidden();
        attack.okButton = screen.MainButton("Continue", Look.Green).At(Spot.Bottom, y: 40f).PopsIn().Hidden();
    }
}
