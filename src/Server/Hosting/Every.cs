using System.Collections;

namespace Kestrane.Server;

/// <summary>
/// One of each class that can be used as T. They are built when somebody first looks at them, so they may need whoever asks for
/// them here.
/// </summary>
internal sealed class Every<T>(Features features) : IEnumerable<T>
{
    private readonly Lazy<T[]> all = new(() =>
        [.. features.Classes.Where(type => type.IsAssignableTo(typeof(T))).Select(type => (T)features.Get(type))]);

    public IEnumerator<T> GetEnumerator() => all.Value.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
