namespace Kestrane.Ombrix;

/// <summary>Moves an object step by step. Each movement starts where the previous ones end.</summary>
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

    /// <summary>Places the object as if the first movement had been made this many times.</summary>
    public void SetInitialPosition(int numberOfMoves) =>
        Rect.AnchoredPosition = place = initialAnchoredPos + (movements[0].Offset * numberOfMoves);

    public void StartMovement(int movementIndex)
    {
        if (movementIndex >= 0 && movementIndex < movements.Count)
            Move(movementIndex).Forget($"Moving {SceneObject.Name} a step further");
        else
            Host.Report($"Movement index {movementIndex} is out of range!");
    }

    private async Task Move(int index)
    {
        OnMoveStart.Raise(index);
        MovementType movement = movements[index];

        // Updated at once, so that the next step starts from the end of this one.
        place += movement.Offset;
        await Rect.SlideTo(place, movement.Time, movement.Curve);
        OnMoveEnd.Raise();
    }
}
