namespace Kestrane.Engine;

/// <summary>Components that live now, in the order in which they were made.</summary>
internal abstract class LiveSet
{
    public abstract void Add(Component component);
    public abstract void Remove(Component component);
}

internal sealed class LiveSet<T> : LiveSet where T : Component
{
    public List<T> Items { get; } = [];

    public override void Add(Component component) => Items.Insert(Find(component), (T)component);

    public override void Remove(Component component) => Items.RemoveAt(Find(component));

    private int Find(Component component)
    {
        // Mostly it is the newest one.
        if (Items.Count == 0 || Items[^1].SerialNumber < component.SerialNumber)
            return Items.Count;

        int low = 0;
        int high = Items.Count - 1;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (Items[middle].SerialNumber < component.SerialNumber)
                low = middle + 1;
            else
                high = middle;
        }

        return low;
    }
}
