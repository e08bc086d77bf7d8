namespace Kestrane.Ombrix;

/// <summary>The player's animal, which hops from stone to stone, and is carried by balloons over longer distances.</summary>
public sealed class TrailPlayer : Component
{
    /// <summary>Seconds and height of a hop over one stone, and what each further stone adds.</summary>
    private const float HOP_SECONDS = 0.32f, MORE_SECONDS = 0.05f, HOP_HEIGHT = 0.7f, MORE_HEIGHT = 0.25f;
    private const float TURN_SECONDS = 0.12f, PAUSE_SECONDS = 0.05f, GRAND_PRIZE_SECONDS = 0.9f;
    private const float LIFT_SECONDS = 0.3f, FLIGHT_HEIGHT = 2.1f, LANDING_SECONDS = 0.32f;
    private const float SIZE = 1.15f, DROP = 5f, DROP_SECONDS = 0.45f;

    /// <summary>Metres per second; the last value limits the seconds of a flight, so that the player doesn't wait for its end.</summary>
    private const float REGULAR_SPEED = 11f, MEGA_SPEED = 15f, LONGEST_FLIGHT = 2.6f;

    /// <summary>Metres that the picture grows by while the player flies.</summary>
    private const float WIDER = 0.7f;
    private const int HIGHEST_NOTE = 5;

    /// <summary>The animal leans back, because the camera above would otherwise see only its helmet.</summary>
    private static readonly Vector3 atRest = new(-14f, 155f, 0f);

    [SceneData] internal StageView stage = null!;
    [SceneData] internal TrailBackGroundTileHolder tileHolder = null!;

    /// <summary>The point that the camera follows.</summary>
    [SceneData] internal Transform eye = null!;
    [SceneData] internal SoundSource step = null!, arrival = null!, splash = null!, flight = null!;

    private Character? character;
    private int note;

    /// <summary>The index of the stone on which the animal stands.</summary>
    public int CurrentLocation { get; private set; }

    /// <param name="animal">The asset of a character.</param>
    public async Task Init(string animal, int location)
    {
        // Signs are drawn as sharply as their canvas is near.
        stage.SceneObject.Get<SignCanvas>()?.root.SetParent(eye, keepWorldPose: false);
        Put(location);
        this.Hide();
        if (await Host.Assets.Load<ILayout<Character>>(animal) is not { } layout || !this.Exists())
            return;

        character = this.Add(layout);
        character.SetScale(SIZE);
        character.Transform.LocalAngles = atRest;
    }

    /// <summary>Puts the animal on a stone without an animation.</summary>
    public void Put(int location)
    {
        CurrentLocation = location;
        tileHolder.Reach(location).ShowPrize(false);
        Transform.LocalPosition = FootOf(location);
        eye.LocalPosition = EyeAt(location);
    }

    /// <summary>Lets the animal drop onto its stone.</summary>
    public async Task Appear()
    {
        Transform.LocalPosition = FootOf(CurrentLocation) + new Vector3(0f, DROP, 0f);
        this.Show();
        await this.FlyTo(ToWorld(FootOf(CurrentLocation)), 0f, DROP_SECONDS);
        Land(tileHolder.Reach(CurrentLocation));
    }

    /// <summary>Moves the animal in hops of that many stones. Ends when it stands on the stop.</summary>
    /// <param name="speed">1 for the normal speed.</param>
    public async Task JumpUpToPrize(TrailPrize stop, int stonesInJump, float speed)
    {
        for (note = 0; CurrentLocation < stop.Location; note++)
        {
            if (note > 0)
                await Clock.GameDelay(PAUSE_SECONDS / speed, UntilDestroyed);

            int goal = Math.Min(stop.Location, CurrentLocation + stonesInJump), stones = goal - CurrentLocation;
            float seconds = stop.Type == TrailPrizeType.GrandPrize && goal == stop.Location
                ? GRAND_PRIZE_SECONDS
                : (HOP_SECONDS + MORE_SECONDS * (stones - 1)) / speed;
            await Hop(goal, stones, seconds);
            if (goal == stop.Location)
                Win(stop);
        }
    }

    /// <summary>Lets the animal fly high over all stones up to the stop.</summary>
    public async Task FlyToLocation(TrailPrize stop, bool isMega, float speed)
    {
        int start = CurrentLocation, stones = stop.Location - start;
        tileHolder.Reach(start).ShowPrize(true);
        MeshView balloons = this.Mesh(TrailForms.Balloons).Standing(0f, 1.05f, 0.3f);
        balloons.Material.SetNumber(Material.SHINE, 0.7f);
        balloons.SetScale(0f);
        character?.OnStartAiming.Raise();
        flight.Play();
        _ = balloons.Transform.ScaleTo(1f, LIFT_SECONDS, Curve.OutBack);
        _ = character?.Transform.TurnTo(new(0f, 20f, 0f), LIFT_SECONDS);
        await Transform.MoveTo(ToWorld(FootOf(start) + new Vector3(0f, FLIGHT_HEIGHT, 0f)), LIFT_SECONDS, Curve.OutQuad);

        float metres = tileHolder.PlaceOf(stop.Location).Z - tileHolder.PlaceOf(start).Z;
        float seconds = MathF.Min(LONGEST_FLIGHT, metres / (isMega ? MEGA_SPEED : REGULAR_SPEED)) / speed;
        float margin = stage.view.Margin;
        _ = this.Animate(seconds, t => stage.view.Margin = margin + WIDER * MathF.Sin(t * MathF.PI), Curve.Linear);
        _ = this.Animate(seconds, t => tileHolder.Follow(start + stones * t), Curve.Smooth);
        _ = eye.MoveTo(ToWorld(EyeAt(stop.Location)), seconds + 0.2f);
        Vector3[] way = [.. Enumerable.Range(start + 1, stones).Select(stone => ToWorld(FootOf(stone) + new Vector3(0f, FLIGHT_HEIGHT, 0f)))];
        await Transform.MoveThrough(way, seconds, Curve.Smooth);
        UntilDestroyed.ThrowIfCancellationRequested();

        // The balloons are no longer needed, and drift away by themselves.
        LetGo(balloons).Forget("Releasing the trail's balloons");
        SteppingStone stone = tileHolder.Reach(stop.Location);
        await this.FlyTo(ToWorld(FootOf(stop.Location)), 0.1f, LANDING_SECONDS);
        UntilDestroyed.ThrowIfCancellationRequested();
        CurrentLocation = stop.Location;
        note = HIGHEST_NOTE;
        Land(stone);
        Win(stop);
    }

    public void Cheer() => character?.OnHitPerfect.Raise();

    private Vector3 EyeAt(int location) => new(0f, 0f, tileHolder.PlaceOf(location).Z);

    private Vector3 FootOf(int location) => tileHolder.PlaceOf(location) + new Vector3(0f, TrailForms.TOP, 0f);

    private Vector3 ToWorld(Vector3 place) => Transform.Parent!.ToWorld(place);

    private async Task Hop(int goal, int stones, float seconds)
    {
        SteppingStone target = tileHolder.Reach(goal);
        tileHolder.Reach(CurrentLocation).ShowPrize(true);
        Vector3 way = tileHolder.PlaceOf(goal) - tileHolder.PlaceOf(CurrentLocation);
        if (character.Exists())
        {
            _ = character.Transform.TurnTo(new(0f, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0f), TURN_SECONDS);
            character.OnStartMoving.Raise();
        }

        for (int i = 1; i < stones; i++)
            Pass(CurrentLocation + i, seconds * i / stones).Forget("Marking a passed stone of the trail");
        tileHolder.Follow(goal);
        _ = eye.MoveTo(ToWorld(EyeAt(goal)), seconds + 0.25f);
        await this.FlyTo(ToWorld(FootOf(goal)), HOP_HEIGHT + MORE_HEIGHT * (stones - 1), seconds);
        UntilDestroyed.ThrowIfCancellationRequested();
        CurrentLocation = goal;
        Land(target);
    }

    private void Land(SteppingStone stone)
    {
        step.Note = note;
        step.Play();
        splash.Play();
        stone.Land(depth => character?.Transform.LocalPosition = new Vector3(0f, depth, 0f));
        _ = character?.Transform.TurnTo(atRest, 0.3f);
    }

    private void Win(TrailPrize stop)
    {
        if (stop.Type == TrailPrizeType.Empty)
            return;

        arrival.Play();
        character?.OnHitGood.Raise();
        tileHolder.Reach(stop.Location).Win(stop);
    }

    /// <summary>Lets a stone bounce when the animal flies over it.</summary>
    private async Task Pass(int location, float delay)
    {
        await Clock.GameDelay(delay, UntilDestroyed);
        tileHolder.Reach(location).slab.Beat();
    }

    private async Task LetGo(MeshView balloons)
    {
        balloons.Transform.SetParent(Transform.Parent!);
        await balloons.Transform.MoveTo(balloons.Transform.Position + new Vector3(0.6f, 9f, 0f), 1.6f, Curve.InQuad);
        balloons.SceneObject.Destroy();
    }
}
