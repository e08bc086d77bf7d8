namespace Kestrane.Ombrix;

/// <summary>Moves step by step: each movement begins where the ones before have led.</summary>
public sealed class ObjectMover : Component
{
    [SceneData] internal List<MovementType> movements = [];
    [SceneData] internal Vector2 initialAnchoredPos;

    public readonly SceneEvent<int> OnMoveStart = new();
    public readonly SceneEvent OnMoveEnd = new();

    private Vector2 place;

    public override void Created()
    {
        base.Created();
        place = initialAnchoredPos;
    }

    /// <summary>As if the first movement had been made so often.</summary>
    public void SetInitialPosition(int numberOfMoves) =>
        Rect.AnchoredPosition = place = initialAnchoredPos + (movements[0].Offset * numberOfMoves);

    public void StartMovement(int movementIndex)
    {
        if (movementIndex >= 0 && movementIndex < movements.Count)
            Move(movementIndex).Forget("Moving a step further");
        else
            Host.Report($"Movement index {movementIndex} is out of range!");
    }

    private async Task Move(int index)
    {
        OnMoveStart.Raise(index);
        MovementType movement = movements[index];

        // At once, so that a step that is asked for meanwhile goes on from the end of this one.
        place += movement.Offset;
        await Rect.SlideTo(place, movement.Time, movement.Curve);
        OnMoveEnd.Raise();
    }
}
