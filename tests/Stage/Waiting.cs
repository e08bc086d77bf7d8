namespace Kestrane.Stage;

/// <summary>Lets a game run until something has happened.</summary>
public static class Waiting
{
    /// <summary>Until the task has ended; answers its result or throws its failure.</summary>
    /// <param name="what">The task as it is written; leave it out.</param>
    public static T Await<T>(
        this HeadlessGame game, Task<T> task, float seconds = 30f, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        game.RunUntil(() => task.IsCompleted, seconds, what);
        return task.GetAwaiter().GetResult();
    }

    public static void Await(
        this HeadlessGame game, Task task, float seconds = 30f, [CallerArgumentExpression(nameof(task))] string what = "")
    {
        game.RunUntil(() => task.IsCompleted, seconds, what);
        task.GetAwaiter().GetResult();
    }

    /// <summary>For what the server tells by itself: the clock doesn't know that it should wait for it.</summary>
    public static void RunUntilTold(
        this HeadlessGame game, Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") => game.RunUntil(() =>
    {
        if (condition())
            return true;

        game.Host.HoldClockFor(Task.Delay(TimeSpan.FromMilliseconds(5), TimeProvider.System));
        return false;
    }, what: what);
}
