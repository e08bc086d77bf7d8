namespace Kestrane.Engine;

/// <summary>One loan of an asset; <c>await</c> it for the result.</summary>
public sealed class Asset<T> where T : class
{
    public T? Result { get; }
    public bool IsDone { get; }

    /// <summary>False once it was released.</summary>
    public bool IsValid { get; }
    public TaskAwaiter<T?> GetAwaiter() => throw null!;

    /// <summary>Gives it back. It is unloaded when nobody holds it any more.</summary>
    public void Release() { }
}
