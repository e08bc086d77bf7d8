namespace Kestrane.Ombrix;

/// <summary>The sea around the board, and a camera that sees all of it.</summary>
internal sealed class DiceStageLayout : WorldLayout<DiceGamePlay>
{
    /// <summary>The corners that the camera keeps in view: all tiles, with room for the controls above and below.</summary>
    private static readonly Vector3[] corners = [new(-4.35f, 0f, -5.3f), new(4.35f, 0f, -5.3f), new(0f, 0f, -9.3f), new(0f, 0f, 11.4f)];

    /// <summary>The width of the stand below the piece, in hundredths of a metre.</summary>
    private const float STAND = 116f;

    protected override void Build(Transform root, DiceGamePlay stage)
    {
        stage.view = root.Stage(Stages.Events, Skies.Day, pitch: 57f, fieldOfView: 27f, corners);
        stage.dice = root.Add<Dice>().Standing(0f, 0.08f, -1.2f);
        stage.seats = [root.Add<Transform>("Seat").Standing(-2f, 0f, 2f), root.Add<Transform>("Seat").Standing(2.05f, 0f, 2f)];
        stage.player = root.Add<DicePlayer>("Piece").Hidden();
        AddStand(stage.player);
        stage.player.step = root.Sound("note");
        stage.player.arrival = root.Sound("chord");
        stage.player.landing = root.Sound("land");
        (stage.rustle, stage.evening) = (root.Sound("rustle"), root.Sound("levelUp"));

        stage.feast = root.Add<Transform>("Feast").Hidden();
        (Mesh paper, Mesh poles) = DiceForms.Lanterns();
        stage.feast.Mesh(paper).Material.SetNumber(Material.GLOW, 0.6f);
        stage.feast.Mesh(poles);
        AddGlowWorms(stage.feast);

        stage.goal = root.Mesh(DiceForms.Goal).Breathes().Hidden();
        stage.goal.Material.SetNumber(Material.GLOW, 1f);
    }

    private static void AddGlowWorms(Transform feast)
    {
        Particles worms = feast.Add<Transform>("Glow-worms").Standing(0f, 0.9f, 0f).Particles("glow", burst: 26);
        (worms.Size, worms.Rate, worms.Colors, worms.IsGlowing) = (0.3f, 9f, [Paint.Light, Paint.Yellow], true);
        (worms.MinLifetime, worms.MaxLifetime, worms.Reach) = (2f, 4f, new Vector3(4.8f, 0.7f, 6f));
        (worms.Speed, worms.Spread, worms.Gravity, worms.Drag) = (0.3f, 180f, 0f, 1f);
        worms.PlaysWhenShown = true;
    }

    /// <summary>Adds a stand below the animal, for a picture from the server.</summary>
    private static void AddStand(DicePlayer piece)
    {
        Rect ground = piece.Canvas(STAND, STAND).Standing(0f, 0.03f, 0f);
        ground.Transform.LocalAngles = new Vector3(90f, 0f, 0f);
        Image stand = ground.Image("white").Fill().PictureId("piece_stand");
        stand.Picture = null;
    }
}
