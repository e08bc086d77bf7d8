using System.Collections.Concurrent;

namespace Vantry;

public interface ICategoryFormatter
{
    string[] GetAsStringArray(long categories);
    string GetString(long category);
}

/// <summary>Writes the names of categories between dashes.</summary>
public sealed class DefaultCategoryFormatter(LogCategoryRegistrar registrar) : ICategoryFormatter
{
    private const string SEPARATOR = "-";

    private readonly ConcurrentDictionary<long, string> cachedOutputCategories = [];

    public string[] GetAsStringArray(long categories) =>
        [.. registrar.GetAll().Where(id => (id & categories) == id).Select(registrar.Get)];

    public string GetString(long category) => cachedOutputCategories.GetOrAdd(category, mask =>
        SEPARATOR + string.Concat(GetAsStringArray(mask).Select(name => name + SEPARATOR)));
}
