namespace Kestrane.Tarnhold;

/// <summary>Sorts objects by a list of their classes or base classes. The list only decides the order; the objects are found elsewhere.</summary>
internal sealed class Order
{
    /// <summary>The place in the list for all classes that it doesn't name; they keep their order. Without this entry, they come last.</summary>
    public static readonly Type Others = typeof(Order);

    private readonly Type[] list;
    private readonly int others;

    public Order(params Type[] list)
    {
        this.list = list;
        others = Array.IndexOf(list, Others) is >= 0 and int place ? place : list.Length;
        if (list.GroupBy(type => type).FirstOrDefault(same => same.Count() > 1) is { } twice)
            throw new InvalidOperationException($"{twice.Key.Name} has two places in one order");
    }

    /// <exception cref="InvalidOperationException">The list names a class that none of the objects has.</exception>
    public T[] Sort<T>(IEnumerable<T> found) where T : class => Sort(found, each => each.GetType());

    public T[] Sort<T>(IEnumerable<T> found, Func<T, Type> typeOf)
    {
        T[] all = [.. found];
        if (Array.Find(list, type => type != Others && !Array.Exists(all, each => typeOf(each).IsAssignableTo(type))) is { } missing)
            throw new InvalidOperationException($"The order lists {missing.Name}, but there is nothing of that class to sort");

        return [.. all.OrderBy(each => Array.FindIndex(list, typeOf(each).IsAssignableTo) is >= 0 and int place ? place : others)];
    }
}
