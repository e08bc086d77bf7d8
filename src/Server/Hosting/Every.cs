using System.Collections;

namespace Kestrane.Server;

/// <summary>
/// An instance of each class that implements T. They are created on the first enumeration, so they may depend on the class that holds this.
/// </summary>
internal sealed class Every<T>(Features features) : IEnumerable<T>
{
    private readonly Lazy<T[]> all = new(() =>
        [.. features.Classes.Where(type => type.IsAssignableTo(typeof(T))).Select(type => (T)features.Get(type))]);

    public IEnumerator<T> GetEnumerator() => all.Value.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
