namespace Kestrane.Ombrix;

/// <summary>Shows the countdowns below it one after the other, as many at once would be hectic.</summary>
internal sealed class TimeTurns : Component
{
    public const float SECONDS = 4f;

    /// <summary>Seconds between checks while no countdown is waiting.</summary>
    private const float PAUSE = 0.5f;

    private readonly List<PatientTime> waiting = [];
    private double end;
    private PatientTime? shown;

    public override void Update(float deltaTime)
    {
        if (Clock.RealTime < end)
            return;

        SceneObject.GetAllBelow(waiting);
        waiting.RemoveAll(static time => !time.IsWaiting);
        int last = shown is null ? -1 : waiting.IndexOf(shown);
        shown?.HasTurn = false;
        shown = waiting.Count > 0 ? waiting[(last + 1) % waiting.Count] : null;
        shown?.HasTurn = true;
        end = Clock.RealTime + (shown is null ? PAUSE : SECONDS);
    }
}
