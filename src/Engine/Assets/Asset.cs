namespace Kestrane.Engine;

/// <summary>One loan of an asset; <c>await</c> it for the result.</summary>
public sealed class Asset<T> where T : class
{
    private readonly Task<T?> loading;
    private readonly Action? giveBack;

    internal Asset(Task<T?> loading, Action? giveBack)
    {
        this.loading = loading;
        this.giveBack = giveBack;
    }

    /// <summary>Null while it is loading, when there is none, and once it was released.</summary>
    public T? Result => IsValid && IsDone ? loading.GetAwaiter().GetResult() : null;
    public bool IsDone => loading.IsCompleted;

    /// <summary>False once it was released.</summary>
    public bool IsValid { get; private set; } = true;
    public TaskAwaiter<T?> GetAwaiter() => loading.GetAwaiter();

    /// <summary>Gives it back. It is unloaded when nobody holds it any more.</summary>
    public void Release()
    {
        if (!IsValid)
            return;

        IsValid = false;
        giveBack?.Invoke();
    }
}
