namespace Kestrane.Engine;

/// <summary>Raises C# events as a <see cref="SceneEvent"/> is raised: no listener's failure stops the others or the caller.</summary>
public static class CodeEvents
{
    public static void Raise(this Action? listeners)
    {
        foreach (Action listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception failure)
            {
                Listeners.Report(failure);
            }
        }
    }

    public static void Raise<T>(this Action<T>? listeners, T argument)
    {
        foreach (Action<T> listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(argument);
            }
            catch (Exception failure)
            {
                Listeners.Report(failure);
            }
        }
    }

    public static void Raise<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second)
    {
        foreach (Action<T1, T2> listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(first, second);
            }
            catch (Exception failure)
            {
                Listeners.Report(failure);
            }
        }
    }

    public static void Raise<T1, T2, T3>(this Action<T1, T2, T3>? listeners, T1 first, T2 second, T3 third) =>
        Call(listeners, listener => listener(first, second, third));

    public static void Raise<T1, T2, T3, T4>(this Action<T1, T2, T3, T4>? listeners, T1 first, T2 second, T3 third, T4 fourth) =>
        Call(listeners, listener => listener(first, second, third, fourth));

    private static void Call<T>(T? listeners, Action<T> call) where T : Delegate
    {
        foreach (T listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener);
            }
            catch (Exception failure)
            {
                Listeners.Report(failure);
            }
        }
    }
}
