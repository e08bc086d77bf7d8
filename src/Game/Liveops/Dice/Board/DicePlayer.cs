namespace Kestrane.Ombrix;

/// <summary>The player's animal, which hops from tile to tile.</summary>
public sealed class DicePlayer : Component
{
    private const float JUMP_SECONDS = 0.25f, PAUSE_SECONDS = 0.05f, JUMP_HEIGHT = 0.62f;
    private const float SIZE = 1.25f, DROP = 5f, DROP_SECONDS = 0.45f;
    private const float HEAD = 1.9f, SECONDS_TO_SPEAK = 2.4f;

    /// <summary>The animal leans back, because the camera above would otherwise see only its hat.</summary>
    private const float LEAN = -24f;

    [SceneData] internal SoundSource step = null!, arrival = null!, landing = null!;

    private Character? character;

    public TrailCyclicBoard Board { get; internal set; } = null!;

    /// <param name="model">The asset of an animal.</param>
    public async Task Init(string model)
    {
        if (await Host.Assets.Load<ILayout<Character>>(model) is not { } layout || !this.Exists())
            return;

        character = this.Add(layout);
        character.SetScale(SIZE);
        TurnTo(Board.GetSteppingStoneAtLocation(Board.CurrentLocation + 1));
        this.Hide();
    }

    /// <summary>Lets the animal drop onto its tile.</summary>
    public async Task Appear()
    {
        DiceSteppingStone tile = Board.GetSteppingStoneAtLocation(Board.CurrentLocation);
        Transform.Position = Above(tile) + new Vector3(0f, DROP, 0f);
        this.Show();
        await this.FlyTo(Above(tile), 0f, DROP_SECONDS);
        landing.Play();
        tile.Land();
    }

    /// <summary>Puts the animal on its tile without an animation.</summary>
    public void Put() => Transform.Position = Above(Board.GetSteppingStoneAtLocation(Board.CurrentLocation));

    /// <summary>Moves the animal over a number of tiles, with a rising note. Ends when it stands.</summary>
    /// <param name="speed">1 for the normal speed.</param>
    public async Task Jump(int steps, float speed)
    {
        for (int i = 1; i <= steps; i++)
        {
            DiceSteppingStone next = Board.MoveOn();
            TurnTo(next);
            await this.FlyTo(Above(next), JUMP_HEIGHT, JUMP_SECONDS / speed);
            UntilDestroyed.ThrowIfCancellationRequested();
            next.Land();
            step.Note = SoundSource.FirstNoteOf(steps) + i - 1;
            (i == steps ? arrival : step).Play();
            await Clock.GameDelay(PAUSE_SECONDS / speed, UntilDestroyed);
        }
    }

    public void Cheer() => character?.Rejoice();

    /// <summary>Crowns the animal for the golden board.</summary>
    public void WearGold() =>
        character?.SceneObject.Get<Figure>()?.hat.SceneObject.Get<MeshView>()?.Mesh = DiceForms.Crown;

    /// <summary>Crowns the animal, and lets it say what has changed.</summary>
    public async Task IntroduceGold()
    {
        WearGold();
        Speech speech = this.Says("All the tiles are gold!", HEAD);
        Cheer();
        await Clock.GameDelay(SECONDS_TO_SPEAK, UntilDestroyed);
        speech.End();
    }

    private static Vector3 Above(DiceSteppingStone tile) => tile.Transform.Position + new Vector3(0f, DiceForms.TILE_HEIGHT, 0f);

    /// <summary>Turns the animal towards the next tile, but only so far that its face stays visible.</summary>
    private void TurnTo(DiceSteppingStone next)
    {
        if (character == null)
            return;

        Vector3 way = Transform.Parent!.ToLocal(next.Transform.Position) - Transform.LocalPosition;
        float yaw = MathF.Abs(way.X) > MathF.Abs(way.Z) ? 180f - 55f * MathF.Sign(way.X) : way.Z > 0f ? 150f : 190f;
        character.Transform.LocalAngles = new Vector3(LEAN, yaw, 0f);
    }
}
