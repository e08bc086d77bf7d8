/*
 * Sets up the world behind the race popup: water markings, jetty, and the factories that RaceStage
 * calls to make boats and pedestals. RaceStage.Arrange decides how many exist, and where the
 * pedestals stand sideways. Boats get their positions later, from RaceStage.Sail.
 */
namespace Kestrane.Ombrix;

internal sealed class RaceStageLayout : WorldLayout<RaceStage>
{
    /// <summary>
    /// RaceStage.PlaceOf puts first place at z = 3.7 - 1.6 = 2.1 and last place COURSE further
    /// back, at -5.4.
    /// </summary>
    public const float FINISH = 3.7f, COURSE = 7.5f;

    public const float BETWEEN_PEDESTALS = 1.72f;

    private static readonly Vector3 touchable = new(1.6f, 1.9f, 1.6f);
    private static readonly Vector3[] corners = [new(-4.95f, 0f, -5.6f), new(4.95f, 0f, -5.6f), new(0f, 0f, -9.8f), new(0f, 0f, 11.4f)];

    protected override void Build(Transform root, RaceStage stage)
    {
        root.Stage(Stages.Events, Skies.Day, pitch: 57f, fieldOfView: 27f, corners);
        // The mesh starts empty because Arrange replaces it with buoys for the current number of
        // lanes.
        stage.buoys = root.Mesh(new Mesh()).Standing(0f, Land.SEA_LEVEL + 0.02f, FINISH - 0.8f);
        root.Mesh(RaceForms.FinishLine).Standing(0f, Land.SEA_LEVEL + 0.02f, FINISH + 0.2f);
        root.Mesh(RaceForms.Jetty).Standing(0f, Land.SEA_LEVEL, FINISH + 2f);
        stage.makePedestal = rank => AddPedestal(root, rank, stage);
        // Form 0 is kept for lane 0, the player's. Further lanes cycle through the rest: with five
        // forms, number 5 gives 1 + 4 % 4 = 1, and number 8 gives 4.
        stage.makeBoat = number => AddBoat(
            root, RaceForms.Boats[number < RaceForms.Boats.Count ? number : 1 + (number - 1) % (RaceForms.Boats.Count - 1)]);
        // Must follow the assignments above, since Arrange uses the buoys and both factories at
        // once.
        stage.Arrange(RaceForms.LANES_AT_FULL_SIZE);
    }

    private static Transform AddPedestal(Transform root, int rank, RaceStage stage)
    {
        // Ranks start at 1, and those beyond the last form reuse it: with three forms, rank 5
        // takes index 2. Arrange replaces the X of 0 afterwards.
        Transform pedestal = root.Mesh(RaceForms.Pedestals[Math.Min(rank, RaceForms.Pedestals.Count) - 1])
            .Standing(0f, -0.04f, FINISH + 2.1f).Transform;
        // Raised by half its height, so that the touch box starts at the pedestal's base.
        Collider touch = pedestal.Add<Collider>("Touch").Standing(0f, touchable.Y / 2f, 0f);
        touch.Size = touchable;
        // The captured rank stays valid because Arrange hides surplus pedestals without reordering
        // them.
        touch.With<Button>().OnClick.Add(() => stage.OnPrizeTapped.Raise(rank));
        pedestal.Canvas(140f, 60f, facesCamera: true).Standing(0f, 0.3f, -1.3f).Text($"#{rank}", Look.BoardNumber with { Size = 44f })
            .At(Spot.Middle);
        return pedestal;
    }

    private static RaceBoat AddBoat(Transform root, Mesh form)
    {
        RaceBoat boat = root.Add<RaceBoat>();
        boat.body = boat.Mesh(form).Transform;
        AddWake(boat);

        Rect sail = boat.Canvas(200f, 200f, facesCamera: true).Standing(0f, 1.3f, 0f);
        boat.face = sail.Face(108f).At(Spot.Middle);
        boat.face.With<Button>().OnClick.Add(boat.TellCaptain);
        boat.name = boat.Canvas(240f, 50f, facesCamera: true).Standing(0f, 2.95f, 0f).Text("", Look.BoardNumber with { Size = 32f }).Fill();
        boat.name.IsOneLine = true;
        boat.score = boat.Canvas(200f, 60f, facesCamera: true).Standing(0f, 0.62f, -1.16f).Chip().At(Spot.Middle)
            .Text("", Look.BoardNumber with { Size = 38f });
        return boat;
    }

    private static void AddWake(RaceBoat boat)
    {
        // Without a burst, the dots come from the steady Rate set below.
        Particles wake = boat.Particles("dot", burst: 0).Standing(0f, 0.14f, -1.5f);
        wake.Transform.LocalAngles = new Vector3(-90f, 0f, 0f);
        (wake.Rate, wake.Speed, wake.Spread, wake.Gravity, wake.PlaysWhenShown) = (44f, 1.7f, 12f, 0f, true);
        (wake.MinLifetime, wake.MaxLifetime, wake.Size, wake.Color) = (0.5f, 1.5f, 0.26f, new Color(255, 255, 255, 120));
        wake.Reach = new Vector3(0.36f, 0.1f, 0f);
    }
}
