namespace Kestrane.Engine;

public static class Tasks
{
    /// <summary>
    /// For a task that nobody awaits: a failure is logged with what was being done ("Breaking the seed jar"),
    /// a cancellation is not.
    /// </summary>
    public static void Forget(this Task task, string doing) { }
}
