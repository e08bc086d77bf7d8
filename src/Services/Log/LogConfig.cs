namespace Vantry;

using CategoryLevels = IReadOnlyDictionary<long, LogLevel>;
using TagLevels = IReadOnlyDictionary<string, LogLevel>;

/// <summary>
/// Configures which entries are logged, and by which targets. At first the targets' levels apply. They are ignored for good once a range of
/// levels has been set here.
/// </summary>
public sealed class LogConfig(IFormatter formatter, LogCategoryRegistrar? categoryRegistrar = null)
{
    private bool[] levels = new bool[LogLevels.Count];
    private volatile bool[] targetConfigLevels = new bool[LogLevels.Count];
    private bool areLogLevelsConfiguredByTargets = true;
    private TagLevels? minLevelTagFilters, maxLevelTagFilters;
    private CategoryLevels? minLevelCategoryFilters, maxLevelCategoryFilters;

    public IFormatter Formatter { get; } = formatter;
    public LogCategoryRegistrar CategoryRegistrar { get; } = categoryRegistrar ?? new LogCategoryRegistrar();

    /// <summary>The targets. The array is replaced as a whole, because other threads may be writing.</summary>
    public TargetConfig[] TargetConfigs { get; private set; } = [];

    /// <summary>Whether anything is logged.</summary>
    public bool IsEnabled { get; set; } = true;
    public LogLevel MinLevel { get; private set; }
    public LogLevel MaxLevel { get; private set; }

    public void Configure(LogLevel minLevel, LogLevel maxLevel)
    {
        levels = ToFlags(level => minLevel <= level && level <= maxLevel);
        areLogLevelsConfiguredByTargets = false;
        (MinLevel, MaxLevel) = (minLevel, maxLevel);
    }

    public void Configure(Action<List<TargetConfig>> change)
    {
        List<TargetConfig> targets = [.. TargetConfigs];
        change(targets);
        TargetConfigs = [.. targets];
        targetConfigLevels = ToFlags(level => targets.Any(target => target.SupportsLevel(level)));
    }

    public void AddTarget(LogLevel minLevel, LogLevel maxLevel, Target target) =>
        Configure(targets => targets.Add(new TargetConfig(minLevel, maxLevel, target)));

    /// <summary>
    /// Sets the lowest and highest levels of single tags and categories. They take precedence over the general range. Unknown categories are
    /// ignored.
    /// </summary>
    public void UpdateFilters(TagLevels? minLevelTagFilters, TagLevels? maxLevelTagFilters,
        TagLevels? minLevelCategoryFilters, TagLevels? maxLevelCategoryFilters)
    {
        this.minLevelTagFilters = minLevelTagFilters;
        this.maxLevelTagFilters = maxLevelTagFilters;
        this.minLevelCategoryFilters = ToIds(minLevelCategoryFilters);
        this.maxLevelCategoryFilters = ToIds(maxLevelCategoryFilters);
    }

    public bool IsLogEnabled(string tag, LogLevel level, long category)
    {
        if (!IsEnabled)
            return false;

        if (areLogLevelsConfiguredByTargets)
            return IsLogEnabled(tag, level) && CategoryRegistrar.IsEnabled(category) && IsLogEnabled(category, level);

        // If there is a filter for the tag, the category and the general range are ignored.
        return IsWithin(minLevelTagFilters, maxLevelTagFilters, tag, level) ?? IsLogEnabled(category, level);
    }

    public bool IsLogEnabled(string tag, LogLevel level) =>
        IsEnabled && (IsWithin(minLevelTagFilters, maxLevelTagFilters, tag, level) ?? IsLevelOn(level));

    public bool IsLogEnabled(long category, LogLevel level) =>
        IsEnabled && (areLogLevelsConfiguredByTargets || CategoryRegistrar.IsEnabled(category)) &&
        (IsWithin(minLevelCategoryFilters, maxLevelCategoryFilters, category, level) ?? IsLevelOn(level));

    /// <summary>Whether any target writes entries of this level.</summary>
    public bool IsLevelEnabled(LogLevel level) => targetConfigLevels[(int)level];

    public void Flush()
    {
        foreach (TargetConfig config in TargetConfigs)
            config.Target.Flush();
    }

    private bool IsLevelOn(LogLevel level) => (areLogLevelsConfiguredByTargets ? targetConfigLevels : levels)[(int)level];

    private static bool[] ToFlags(Func<LogLevel, bool> isOn) =>
        [.. Enumerable.Range(0, LogLevels.Count).Select(level => isOn((LogLevel)level))];

    /// <summary>Returns whether the level passes the filter for the key; null if there is no such filter.</summary>
    private static bool? IsWithin<TKey>(
        IReadOnlyDictionary<TKey, LogLevel>? mins, IReadOnlyDictionary<TKey, LogLevel>? maxes, TKey key, LogLevel level)
    {
        LogLevel min = LogLevel.Trace, max = LogLevel.Fatal;
        bool hasMin = mins is not null && mins.TryGetValue(key, out min);
        bool hasMax = maxes is not null && maxes.TryGetValue(key, out max);
        return hasMin || hasMax ? (hasMin ? min : LogLevel.Trace) <= level && level <= (hasMax ? max : LogLevel.Fatal) : null;
    }

    private Dictionary<long, LogLevel>? ToIds(TagLevels? filters) => filters is null or { Count: 0 }
        ? null
        : filters.Where(filter => CategoryRegistrar.NameToIdMap.ContainsKey(filter.Key))
            .ToDictionary(filter => CategoryRegistrar.NameToIdMap[filter.Key], filter => filter.Value);
}
