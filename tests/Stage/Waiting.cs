namespace Kestrane.Stage;

/// <summary>Lets a game run until something has happened.</summary>
public static class Waiting
{
    /// <summary>Runs the game until the task has ended, and returns its result or throws its exception.</summary>
    /// <param name="what">The task's expression, which the compiler fills in.</param>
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

    /// <summary>
    /// Runs the game until the server has sent something that the game hasn't asked for. The game's clock is held back meanwhile, because it
    /// doesn't know that it should wait.
    /// </summary>
    public static void RunUntilTold(
        this HeadlessGame game, Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") => game.RunUntil(() =>
    {
        if (condition())
            return true;

        game.Host.HoldClockFor(Task.Delay(TimeSpan.FromMilliseconds(5), TimeProvider.System));
        return false;
    }, what: what);
}
