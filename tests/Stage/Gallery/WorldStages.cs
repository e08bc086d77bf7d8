using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A board with 28 signs, dice and a figure that speaks.</summary>
internal sealed class SampleBoardStage : WorldLayout<StageShow>
{
    private const int COLUMNS = 7, ROWS = 9;
    private const float PITCH = 1.2f, TILE = 0.24f;

    private static readonly Vector3[] corners = [new(-4.35f, 0f, -5.3f), new(4.35f, 0f, -5.3f), new(0f, 0f, -9.3f), new(0f, 0f, 9f)];
    private static readonly (string Picture, long Amount)[] prizes =
        [("gift", 0), ("strawberry", 5), ("coin", 20_000), ("die", 3), ("step", 10), ("strawberry", 15), ("gem", 5)];
    private static readonly Color[] paints =
        [Paint.Mint, new(255, 122, 138), Paint.Yellow, Paint.Sky, Paint.Orange, new(255, 122, 138), new(150, 130, 250)];

    protected override void Build(Transform root, StageShow show)
    {
        root.Stage(Stages.Events, Skies.Day, pitch: 57f, fieldOfView: 27f, corners);
        root.Mesh(Land.Board(10.2f, 12.4f, 1.7f, new Color(98, 182, 74)));
        List<Transform> tiles = [];
        for (int i = 0; i < 2 * (COLUMNS + ROWS) - 4; i++)
            tiles.Add(AddTile(root, i));

        Dice dice = root.Add<Dice>().Standing(0f, 0f, -1.2f);
        show.play = async _ =>
        {
            Character fox = await show.Invite("Fox", tiles[3], new(0f, TILE, 0f), new(-24f, 160f, 0f), 1.25f);
            Character rabbit = await show.Invite("Rabbit", root, new(2.05f, 0f, 2f), new(-24f, 200f, 0f));
            dice.Lay(5, 5);
            fox.Says("Which one?");
            rabbit.Says("Ten more steps, and the cake is yours!");
        };
    }

    private static Transform AddTile(Transform root, int index)
    {
        (int x, int z) = index switch
        {
            < ROWS => (0, index),
            < ROWS + COLUMNS - 1 => (index - ROWS + 1, ROWS - 1),
            < 2 * ROWS + COLUMNS - 2 => (COLUMNS - 1, 2 * ROWS + COLUMNS - 3 - index),
            _ => (2 * (ROWS + COLUMNS) - 4 - index, 0),
        };
        Color paint = paints[index % paints.Length];
        MeshView tile = root.Mesh(Solids.Block(1.1f, TILE, 1.1f, paint.Lighter(0.1f), 0.06f)).Standing((x - 3) * PITCH, 0f, (z - 4) * PITCH);
        tile.Sign(prizes[index % prizes.Length].Picture, prizes[index % prizes.Length].Amount);
        return tile.Transform;
    }
}

[Asset("worldBoard", Label = "Gallery")]
internal sealed class WorldBoard() : WorldGallery(0.8f, new SampleBoardStage());

/// <summary>The poses of characters; below, a sign with text, and one of twice the size.</summary>
internal sealed class PoseStage : WorldLayout<StageShow>
{
    private static readonly (string Animal, Action<Figure> Begin)[] poses =
    [
        ("Fox", figure => figure.Wave()), ("Frog", figure => figure.Shrug()), ("Bear", figure => figure.Cheer()),
        ("Cat", figure => figure.Hammer()), ("Pig", figure => figure.Nod()), ("Frog", figure => figure.StandStill()),
    ];

    protected override void Build(Transform root, StageShow show)
    {
        root.Stage(Stages.Events, Skies.Day, pitch: 24f, fieldOfView: 36f, new(-2.8f, 0f, -3f), new(2.8f, 0f, -3f), new(0f, 2f, 3f));
        root.Mesh(Land.Board(6f, 8f, 1f, Paint.Grass));
        root.Mesh(Solids.Block(1.8f, 0.2f, 1.2f, Paint.Sky)).Standing(0f, 0f, -2.6f).Sign("strawberry", 15, size: 2f);

        show.play = async _ =>
        {
            for (int i = 0; i < poses.Length; i++)
            {
                Character guest = await show.Invite(poses[i].Animal, root, new(i % 3 * 2f - 2f, 0f, 2.6f - i / 3 * 2.6f), new(0f, 180f, 0f));
                poses[i].Begin(guest.SceneObject.Get<Figure>()!);
                if (i is 0 or 2)
                    guest.Says(i == 0 ? "Hello, everybody!" : "Help!");
            }
        };
    }
}

[Asset("worldPoses", Label = "Gallery")]
internal sealed class WorldPoses() : WorldGallery(0.7f, new PoseStage());

/// <summary>A sky in its quarter of the window.</summary>
internal sealed class SkyStage(SkyLook look, int quarter) : WorldLayout<StageShow>
{
    protected override void Build(Transform root, StageShow show)
    {
        StageView stage = root.Stage(
            Stages.Events + new Vector3(0f, 0f, -400f * quarter), look, pitch: 7f, fieldOfView: 50f,
            new(-2.2f, 0f, 0f), new(2.2f, 0f, 0f), new(0f, 4.4f, 0f));
        stage.ShowIn(quarter, columns: 2, rows: 2);
        root.Mesh(Land.Board(3.6f, 3f, 0.8f, Paint.Grass));
        root.Mesh(Houses.House(1f, 0.8f, 0.9f, Paint.Cream, Paint.Red)).Standing(0.6f, 0f, 0.4f);
        show.play = async _ => await show.Invite("Fox", root, new(-0.8f, 0f, -0.4f), new(0f, 165f, 0f));
    }
}

[Asset("worldSkies", Label = "Gallery")]
internal sealed class WorldSkies()
    : WorldGallery(0.6f, new SkyStage(Skies.Day, 0), new SkyStage(Skies.Dusk, 1), new SkyStage(Skies.Night, 2), new SkyStage(Skies.Space, 3));

/// <summary>A row for each effect, with later moments to the right.</summary>
internal sealed class BurstStage(params IReadOnlyList<Burst> bursts) : WorldLayout<StageShow>
{
    private const float WIDTH = 3.6f, HEIGHT = 4.4f;
    private static readonly float[] moments = [0.08f, 0.3f, 0.7f];

    protected override void Build(Transform root, StageShow show)
    {
        float right = WIDTH * moments.Length / 2f, top = HEIGHT * bursts.Count;
        StageView stage = root.Stage(
            Stages.Events, Skies.Space, pitch: 0f, fieldOfView: 14f, new(-right, 0f, 0f), new(right, 0f, 0f), new(0f, top, 0f));
        stage.sea.Hide();
        show.play = async _ =>
        {
            for (int row = 0; row < bursts.Count; row++)
                for (int column = 0; column < moments.Length; column++)
                {
                    Burst burst = bursts[row];
                    Transform place = root.Add<Transform>().Standing((column + 0.5f) * WIDTH - right, top - (row + 0.72f) * HEIGHT, 0f);
                    show.At(moments[^1] - moments[column], () => place.Burst(burst));
                }

            await show.Clock.GameDelay(moments[^1]);
        };
    }
}

[Asset("worldBursts", Label = "Gallery")]
internal sealed class WorldBursts() : WorldGallery(0f, new BurstStage(Bursts.Coins, Bursts.Confetti, Bursts.Paper, Bursts.Crumbs));

[Asset("worldBurstsToo", Label = "Gallery")]
internal sealed class WorldBurstsToo() : WorldGallery(0f, new BurstStage(Bursts.Splinters, Bursts.Bubbles, Bursts.Petals, Bursts.Fireworks));

internal sealed class DiceStage(int index, float seconds) : WorldLayout<StageShow>
{
    public static readonly float[] Moments = [0.15f, 0.3f, 0.42f, 0.5f, 0.6f, 0.72f, 0.8f, 0.9f, 0.97f, 1.04f, 1.1f, 1.45f];

    protected override void Build(Transform root, StageShow show)
    {
        root.Stage(
            Stages.Events + new Vector3(0f, 0f, -100f * index), Skies.Day, pitch: 57f, fieldOfView: 27f,
            new(-2.9f, 0f, -5f), new(3.7f, 0f, -5f), new(0f, 0f, 1.6f))
            .ShowIn(index, columns: 3, rows: 4);
        root.Mesh(Land.Board(9f, 12f, 1f, new Color(98, 182, 74)));
        root.Mesh(Solids.Block(4.6f, 0.02f, 4.6f, Paint.Cream));
        Dice dice = root.Add<Dice>();
        show.play = _ =>
        {
            show.At(Moments[^1] - seconds, () => dice.Throw(5, 5).Forget("Throwing the dice"));
            return Task.CompletedTask;
        };
    }
}

[Asset("worldDice", Label = "Gallery")]
internal sealed class WorldDice()
    : WorldGallery(DiceStage.Moments[^1], [.. DiceStage.Moments.Select((seconds, index) => new DiceStage(index, seconds))]);

/// <summary>Pumpkins at points along their flight, and a fox who hops from left to right.</summary>
internal sealed class FlightStage : WorldLayout<StageShow>
{
    private const float SECONDS = 1f, HOP_SECONDS = 0.25f;
    private static readonly float[] hops = [0f, 0.04f, 0.125f, 0.21f, 0.3f, 0.38f];

    protected override void Build(Transform root, StageShow show)
    {
        root.Stage(Stages.Events, Skies.Dusk, pitch: 18f, fieldOfView: 30f, new(-4f, 0f, -2f), new(4f, 0f, -2f), new(0f, 6f, 0f));
        root.Mesh(Land.Board(8.4f, 6f, 1f, Paint.Grass));
        Mesh pumpkin = new Mesh().Around(Forms.Ball(0.1f, 0.24f, Paint.Orange.Darker(), Paint.Orange, 10), 8, 0.08f, 0f)
            .Add(Forms.Pole(0.025f, 0.09f, Paint.Leaf), new(0f, 0.2f, 0f));
        show.play = async _ =>
        {
            for (int i = 0; i <= 8; i++)
            {
                MeshView thing = root.Mesh(pumpkin).Standing(-3f, 0f, 1.8f);
                thing.SetScale(2f);
                show.At(SECONDS * (1.06f - i / 8f), () => thing.FlyTo(root.ToWorld(new(3f, 0f, 1.8f)), 3f, SECONDS, turns: 1f).Forget("Flying"));
            }

            for (int i = 0; i < hops.Length; i++)
            {
                Character fox = await show.Invite("Fox", root, new(i * 1.25f - 3.6f, 0f, -2.2f), new(0f, 165f, 0f));
                Vector3 end = fox.Transform.Position + Vector3.Transform(new(0.8f, 0f, 0f), root.Rotation);
                show.At(SECONDS * 1.06f - hops[i], () => fox.FlyTo(end, 0.7f, HOP_SECONDS).Forget("Hopping"));
            }
        };
    }
}

[Asset("worldFlights", Label = "Gallery")]
internal sealed class WorldFlights() : WorldGallery(1.06f, new FlightStage());

/// <summary>Above, a camera that shakes; below, one that zooms in.</summary>
internal sealed class FeelStage(int index, float seconds) : WorldLayout<StageShow>
{
    public static readonly float[] Moments = [0.02f, 0.07f, 0.14f, 0f, 0.2f, 0.6f];

    protected override void Build(Transform root, StageShow show)
    {
        StageView stage = root.Stage(
            Stages.Events + new Vector3(0f, 0f, -100f * index), Skies.Day, pitch: 33f, fieldOfView: 44f,
            new(-2f, 0f, -2f), new(2f, 0f, -2f), new(0f, 2f, 1f));
        stage.ShowIn(index, columns: 3, rows: 2);
        root.Mesh(Land.Board(4f, 4f, 1f, Paint.Grass));
        root.Mesh(Houses.House(1f, 0.8f, 0.9f, Paint.Cream, Paint.Red)).Standing(0f, 0f, 0.6f);
        show.play = _ =>
        {
            show.At(Moments[^1] - seconds, () =>
            {
                if (index < 3)
                    stage.camera.Feel().Shake(0.35f);
                else
                    stage.camera.Feel().ComeCloser(0.4f);
            });
            return Task.CompletedTask;
        };
    }
}

[Asset("worldFeeling", Label = "Gallery")]
internal sealed class WorldFeeling()
    : WorldGallery(FeelStage.Moments[^1], [.. FeelStage.Moments.Select((seconds, index) => new FeelStage(index, seconds))]);

internal static class Quarters
{
    /// <summary>Draws the stage in a cell of a grid over the window, counted from the upper left.</summary>
    public static void ShowIn(this StageView stage, int index, int columns, int rows)
    {
        Vector2 size = new(1f / columns, 1f / rows);
        stage.camera.ViewportMin = new Vector2(index % columns, rows - 1 - index / columns) * size;
        stage.camera.ViewportMax = stage.camera.ViewportMin + size;
    }
}

/// <summary>World objects on a canvas, in front of a curtain.</summary>
[Asset("worldCanvas", Label = "Gallery")]
internal sealed class WorldCanvas : CanvasLayout<KitMoment>
{
    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill().Background("sky").With<Curtain>();
        Rect grid = screen.Grid(columns: 2, gap: 60f).At(Spot.Middle);
        (Image Place, Burst Burst)[] places = [.. from each in ((string Picture, Burst Burst)[])[
            ("coins", Bursts.Coins), ("gift", Bursts.Confetti), ("pinata", Bursts.Paper), ("shovel", Bursts.Crumbs),
            ("hammer", Bursts.Splinters), ("fish", Bursts.Bubbles), ("lotus", Bursts.Petals), ("rocket", Bursts.Fireworks)]
            select (grid.Image(each.Picture).Sized(340f, 340f), each.Burst)];

        moment.show = async () =>
        {
            await moment.Clock.Delay(0.5f);
            foreach ((Image place, Burst burst) in places)
                place.Burst(burst);
            await moment.Clock.Delay(0.25f);
        };
    }
}
