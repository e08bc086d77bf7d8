namespace Kestrane.Ombrix;

/// <summary>An island with a framed field, on which the places to dig lie.</summary>
internal sealed class TreasureBoardLayout(TreasureLook look) : WorldLayout<TreasureBoard>
{
    private const float TOOL_SIZE = 230f, LIGHT_SIZE = 520f;

    /// <summary>The height of a picture above the surface below it.</summary>
    private const float LAYER = 0.012f;

    /// <summary>The corners that the camera keeps in view: as wide as the frame, with room for the levels above and the tools below.</summary>
    private static readonly Vector3[] corners =
        [new(-3.25f, 0f, -4f), new(3.25f, 0f, -4f), new(0f, 0f, 7.9f), new(0f, 0f, -6.75f)];

    private static readonly Color warm = new(255, 214, 96, 240), beams = new(255, 255, 255, 190);

    protected override void Build(Transform root, TreasureBoard board)
    {
        board.look = look;
        board.view = root.Stage(Stages.Events, look.Sky, pitch: 57f, fieldOfView: 27f, corners);
        root.Mesh(look.Island());
        if (look.Lights is { } lights)
            AddLights(root, lights());
        board.field = root.Mesh(look.Field).Standing(0f, 0f, TreasureForms.DEPTH / 2f);
        board.field.Transform.LocalScale = new Vector3(1f, 1f, TreasureForms.DEPTH);
        board.field.Material.Color = look.Grounds[0];
        board.sheet = root.Mesh(look.Field).Standing(0f, 0.03f, TreasureForms.DEPTH / 2f).Hidden();
        board.roll = root.Mesh(TreasureForms.Roll).Hidden();
        board.carpet = board.sheet.Mesh(TreasureForms.Carpet).Standing(0f, LAYER, -0.5f).Hidden();
        board.ground = root.Mesh(TreasureForms.Ground).Standing(0f, LAYER + 0.05f, 0f).Hidden();
        board.around = root.Mesh(TreasureForms.Surroundings).Standing(0f, LAYER, -0.5f).Hidden();

        board.find = root.Add<Transform>("Find");
        board.snail = root.Add<Transform>("Snail").Hidden();
        board.snail.LocalAngles = new Vector3(42f, 0f, 0f);
        board.snail.Mesh(TreasureForms.SnailShell);
        board.snailHead = board.snail.Mesh(TreasureForms.SnailHead).Standing(-0.5f, 0.24f, -0.04f).Transform;
        AddLight(root, board);
        AddTool(root, board);
        (board.knock, board.finding, board.nothing, board.way) =
            (root.Sound(look.Knock), root.Sound("chord"), root.Sound("fail"), root.Sound("whoosh"));
    }

    /// <summary>Adds the lights, with glittering dust in them.</summary>
    private static void AddLights(Transform root, Mesh lights)
    {
        root.Mesh(lights).Material.SetNumber(Material.GLOW, 0.65f);
        Particles dust = root.Add<Transform>("Dust").Standing(0f, 0.8f, 0f).Particles("spark", burst: 14);
        (dust.Size, dust.Rate, dust.Colors, dust.IsGlowing) = (0.17f, 5f, [Color.White, Paint.Ice, Paint.Pink], true);
        (dust.MinLifetime, dust.MaxLifetime, dust.Reach) = (1.6f, 3.4f, new Vector3(3.4f, 0.6f, 5.4f));
        (dust.Speed, dust.Spread, dust.Gravity, dust.Drag) = (0.2f, 180f, 0f, 1f);
        dust.PlaysWhenShown = true;
    }

    private static void AddLight(Transform root, TreasureBoard board)
    {
        board.light = root.Canvas(LIGHT_SIZE, LIGHT_SIZE, facesCamera: true).Hidden();
        board.light.Order = -1;
        board.light.Image("glow").Fill().Color = warm;
        board.light.Image("rays").Fill(30f).Turns().Color = beams;
    }

    /// <summary>Adds the tool. It turns about the hand, and its blade is in the middle.</summary>
    private void AddTool(Transform root, TreasureBoard board)
    {
        board.toolPlace = root.Canvas(TOOL_SIZE, TOOL_SIZE, facesCamera: true).Hidden();
        board.tool = board.toolPlace.Image(look.Tool).Sized(TOOL_SIZE, TOOL_SIZE).At(Spot.Middle);
        board.tool.Rect.Pivot = new Vector2(0.5f) + look.Grip;
        board.tool.Rect.AnchoredPosition = (look.Grip - look.Blade) * TOOL_SIZE;

        // It swings in front of the next places, which players press meanwhile.
        board.tool.IgnoresPresses = true;
    }
}

/// <summary>A place to dig: the cover, and the hole below it.</summary>
internal sealed class TreasurePlaceLayout(TreasureLook look, int index) : WorldLayout<TreasurePlace>
{
    protected override void Build(Transform root, TreasurePlace place)
    {
        place.hole = root.Mesh(look.Hole).Hidden();
        place.cover = root.Mesh(look.Cover(index)).Standing(0f, 0f, look.Lean > 0f ? -0.5f : 0f);
        place.cover.Transform.LocalAngles = new Vector3(look.Lean, look.Lean > 0f ? 0f : index * 37f % 50f - 25f, 0f);
        place.cover.Material.SetNumber(Material.SHINE, look.Lean > 0f ? 0.7f : 0f);

        // Whatever leans back rises higher on the screen than it stands wide.
        root.Add<Transform>("Reach").Standing(0f, look.Lean > 0f ? 0.6f : 0f, 0f).With<Collider>().Size = new Vector3(1.7f, 1f, 1.7f);
        place.button = root.With<Button>();
    }
}
