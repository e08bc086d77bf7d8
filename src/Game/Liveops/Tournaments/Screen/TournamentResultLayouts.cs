namespace Kestrane.Ombrix;

/// <param name="dye">The contest's colour.</param>
/// <param name="hasChest">The prize lies in a chest, which opens afterwards.</param>
internal abstract class TournamentResultLayout(string dye, bool hasChest) : CanvasLayout<TournamentResultPopup>
{
    private const float PODIUM_TOP = 430f, SECONDS = 0.15f, PRIZE_SIZE = 210f, CHEST_SIZE = 340f, LIGHT_SIZE = 1150f;

    /// <summary>A single prize is shown larger, on a plate.</summary>
    private const float PLATE_SIZE = 400f, ONLY_GROWTH = 1.25f;

    private static readonly Color night = new(10, 16, 64, 200), warm = new(255, 236, 178), glow = new(255, 255, 255, 90);

    protected override void Build(Rect root, TournamentResultPopup popup)
    {
        popup.id = GetType().GetCustomAttribute<AssetAttribute>()!.Name;
        popup.ComesAndGoes(SECONDS);
        root.Fill().WholePage(dye, "boat", "trophy");
        popup.dark = root.Area().Fill(Panels.BEYOND).With<CanvasGroup>();
        popup.dark.Image("white").Fill().Color = night;

        popup.stage = root.Area().Fill();
        popup.spots = popup.stage.Area().At(Spot.Top, y: PODIUM_TOP - 560f).With<CanvasGroup>();
        foreach (float x in (float[])[-320f, 0f, 320f])
        {
            Rect light = popup.spots.Area().At(Spot.Middle, x);
            light.Image("spotlight").Sized(420f, 1000f).At(Spot.Top).Color = warm;
            popup.lights.Add(light);
        }

        popup.spots.Area().Sized(980f, 120f).At(Spot.Middle, y: -1150f).Text("And the winners are...", Look.TitleOnColor);
        popup.podium = popup.stage.Add(new PodiumLayout()).At(Spot.Top, y: PODIUM_TOP);
        popup.podium.AddMedals();

        root.Pennants();
        root.Banner("", "ribbon" + dye, 700f, out popup.title).At(Spot.Top, y: 36f);
        popup.plate = root.Area().Sized(980f, 360f).At(Spot.Middle, y: -350f).PopsIn().Hidden();
        popup.plate.StageLight(LIGHT_SIZE, around: glow);
        Image only = popup.plate.Plate(PLATE_SIZE).Hidden();
        popup.prizes = popup.plate.Prizes(PRIZE_SIZE).At(Spot.Middle);
        popup.prizes.OnShown.Add(count =>
        {
            only.SceneObject.SetActive(count == 1);
            popup.prizes.SetScale(count == 1 ? ONLY_GROWTH : 1f);
        });
        if (hasChest)
            popup.chest = popup.plate.Image("chestWood").Sized(CHEST_SIZE, CHEST_SIZE).At(Spot.Middle).Stirs();

        // The player's row lies over the light behind the prize.
        Rect own = root.Row(gap: 18f, padding: new(48f, 0f, 48f, 0f)).At(Spot.Middle, y: -30f).PopsIn().Hidden();
        popup.medal = own.Image("medalGold").Sized(120f, 120f);
        popup.face = own.Face(140f);
        Rect words = own.Column(gap: -8f);
        popup.place = words.Text("", Look.TitleOnColor with { Size = 92f, Color = Look.Gold });
        popup.score = words.Text("", Look.Number with { Size = 44f });
        popup.own = own;
        popup.page = root.Area().Fill().With<Button>();
        popup.table = root.SmallButton("All places", Look.Blue, width: 320f).At(Spot.Bottom, y: 40f).PopsIn().Hidden();
        popup.collect = root.MainButton(hasChest ? "Continue" : "Collect", Look.Orange).Sized(500f, 156f).At(Spot.Bottom, y: 176f).PopsIn().Hidden();
        popup.roll = root.Sound("drumRoll");
    }
}

[Asset("tournamentResult")]
internal sealed class CupResultLayout() : TournamentResultLayout("Cup", hasChest: false);

[Asset("tournamentRaceResult")]
internal sealed class RaceResultLayout() : TournamentResultLayout("Race", hasChest: true);
