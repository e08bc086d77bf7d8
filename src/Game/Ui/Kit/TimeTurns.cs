namespace Kestrane.Ombrix;

/// <summary>Lets the countdowns below it be seen one after the other: many at once would hurry the player.</summary>
internal sealed class TimeTurns : Component
{
    public const float SECONDS = 4f;

    /// <summary>Until it looks again whether there are any.</summary>
    private const float PAUSE = 0.5f;

    private double end;
    private PatientTime? shown;

    public override void Update(float deltaTime)
    {
        if (Clock.RealTime < end)
            return;

        List<PatientTime> waiting = [.. SceneObject.GetAllBelow<PatientTime>().Where(time => time.IsWaiting)];
        int last = shown is null ? -1 : waiting.IndexOf(shown);
        shown?.HasTurn = false;
        shown = waiting.Count > 0 ? waiting[(last + 1) % waiting.Count] : null;
        shown?.HasTurn = true;
        end = Clock.RealTime + (shown is null ? PAUSE : SECONDS);
    }
}
