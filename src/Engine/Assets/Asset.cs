namespace Kestrane.Engine;

/// <summary>A reference to an asset, counted until <see cref="Release"/>; <c>await</c> it for the result.</summary>
public sealed class Asset<T> where T : class
{
    private readonly Task<T?> loading;
    private readonly Action? giveBack;

    internal Asset(Task<T?> loading, Action? giveBack)
    {
        this.loading = loading;
        this.giveBack = giveBack;
    }

    /// <summary>Null while it is loading, when there is none, and after <see cref="Release"/>.</summary>
    public T? Result => IsValid && IsDone ? loading.GetAwaiter().GetResult() : null;
    public bool IsDone => loading.IsCompleted;

    /// <summary>False after <see cref="Release"/>.</summary>
    public bool IsValid { get; private set; } = true;
    public TaskAwaiter<T?> GetAwaiter() => loading.GetAwaiter();

    /// <summary>The asset is unloaded when its last reference is released.</summary>
    public void Release()
    {
        if (!IsValid)
            return;

        IsValid = false;
        giveBack?.Invoke();
    }
}
