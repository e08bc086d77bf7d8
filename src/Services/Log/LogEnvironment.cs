namespace Vantry;

public static class LogEnvironment
{
    public static int CurrentManagedThreadId => Environment.CurrentManagedThreadId;
}
