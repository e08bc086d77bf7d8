namespace Kestrane.Ombrix;

/// <summary>The world of the board: the ring, the player's piece, the dice, and the guests who wait for the cake.</summary>
public sealed class DiceGamePlay : Component
{
    private const float DUSK_SECONDS = 1.5f, FEAST_HEIGHT = 1.3f;
    private const int FACES = 6;

    /// <summary>The possible guests. Two of them come: those that aren't the player's own animal.</summary>
    private static readonly string[] animals = ["Characters/Bear", "Characters/Rabbit", "Characters/Fox"];
    private static readonly Vector3 upwards = new(-24f, 160f, 0f);

    [SceneData] internal StageView view = null!;
    [SceneData] internal DicePlayer player = null!;
    [SceneData] internal Dice dice = null!;
    [SceneData] internal List<Transform> seats = [];
    [SceneData] internal MeshView goal = null!;

    /// <summary>Holds lanterns, and glow-worms around them.</summary>
    [SceneData] internal Transform feast = null!;
    [SceneData] internal SoundSource rustle = null!, evening = null!;

    private readonly List<Character> guests = [];
    private TrailCyclicBoard? board;

    public TrailCyclicBoard Board => board ?? throw new InvalidOperationException("There is no board.");

    /// <summary>Loads the board, with its tiles still hidden.</summary>
    /// <param name="address">The asset of the board.</param>
    /// <param name="animal">The asset of the player's character.</param>
    public async Task Load(string address, string animal, int location, bool isGoldenBoard)
    {
        ILayout<TrailCyclicBoard> layout = await Host.Assets.Load<ILayout<TrailCyclicBoard>>(address)
            ?? throw new InvalidOperationException($"There is no board {address}");
        player.Board = board = this.Add(layout);
        board.Put(location);
        view.Paint(isGoldenBoard ? Skies.Golden : Skies.Day);
        feast.SceneObject.SetActive(isGoldenBoard);
        await player.Init(animal);
        if (isGoldenBoard)
            player.WearGold();
        foreach ((Transform seat, string guest) in seats.Zip(animals.Where(known => known != animal)))
        {
            if (await Host.Assets.Load<ILayout<Character>>(guest) is not { } model)
                continue;

            Character invited = seat.Add(model);
            invited.Transform.LocalAngles = upwards;
            guests.Add(invited);
        }
    }

    /// <summary>Shows the tiles around the ring, and lets the piece drop onto its own.</summary>
    public async Task Enter()
    {
        Board.Enter();
        rustle.Play();
        await Clock.GameDelay(0.3f, UntilDestroyed);
        await player.Appear();
    }

    /// <summary>Puts the piece on another tile.</summary>
    public void Put(int location)
    {
        goal.Hide();
        Board.Put(location);
        player.Put();
    }

    /// <summary>Changes the light to evening, and turns the ring golden.</summary>
    public async Task IntroduceGoldenBoard()
    {
        evening.Play();
        view.Paint(Skies.Day);
        _ = view.TurnTo(Skies.Golden, DUSK_SECONDS);
        feast.Show();
        _ = feast.Animate(DUSK_SECONDS, t => feast.LocalPosition = new Vector3(0f, (t - 1f) * FEAST_HEIGHT, 0f), Curve.OutBack);
        await Board.TurnGolden();
        player.IntroduceGold().Forget("Introducing the golden board");
        guests.ForEach(guest => guest.Rejoice());
    }

    /// <summary>Throws the dice, and marks the tile to which they lead.</summary>
    public async Task Throw(int steps, float speed)
    {
        (int first, int second) = FindValidPair(steps, Luck);
        await dice.Throw(first, second, speed);
        goal.Transform.Position = Board.GetSteppingStoneAtLocation(Board.CurrentLocation + steps).Transform.Position;
        goal.Show();
    }

    public async Task Jump(int steps, float speed)
    {
        await player.Jump(steps, speed);
        goal.Hide();
    }

    /// <summary>Celebrates a milestone of the bar, or the cake.</summary>
    public void Celebrate()
    {
        player.Cheer();
        guests.ForEach(guest => guest.Rejoice());
    }

    /// <summary>Returns two faces with that sum, each pair being equally likely; any two faces when no pair has that sum.</summary>
    internal static (int First, int Second) FindValidPair(int steps, Random random)
    {
        int lowest = Math.Max(1, steps - FACES), highest = Math.Min(FACES, steps - 1);
        if (lowest > highest)
            return (random.Next(1, FACES + 1), random.Next(1, FACES + 1));

        int first = random.Next(lowest, highest + 1);
        return (first, steps - first);
    }
}
