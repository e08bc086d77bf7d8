namespace Vantry;

using CategoryLevels = IReadOnlyDictionary<long, LogLevel>;
using TagLevels = IReadOnlyDictionary<string, LogLevel>;

/// <summary>
/// What is logged, and where to. At first the targets say which levels are wanted; a range of levels, once given, replaces
/// that for good.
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

    /// <summary>Replaced as a whole, so that who writes meanwhile isn't disturbed.</summary>
    public TargetConfig[] TargetConfigs { get; private set; } = [];

    /// <summary>False switches all logging off.</summary>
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

    /// <summary>Bounds for single tags and categories, which go before those of all. Unknown categories are left out.</summary>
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

        // A bound for the tag decides alone.
        return IsWithin(minLevelTagFilters, maxLevelTagFilters, tag, level) ?? IsLogEnabled(category, level);
    }

    public bool IsLogEnabled(string tag, LogLevel level) =>
        IsEnabled && (IsWithin(minLevelTagFilters, maxLevelTagFilters, tag, level) ?? IsLevelOn(level));

    public bool IsLogEnabled(long category, LogLevel level) =>
        IsEnabled && (areLogLevelsConfiguredByTargets || CategoryRegistrar.IsEnabled(category)) &&
        (IsWithin(minLevelCategoryFilters, maxLevelCategoryFilters, category, level) ?? IsLevelOn(level));

    /// <summary>Whether any target takes it.</summary>
    public bool IsLevelEnabled(LogLevel level) => targetConfigLevels[(int)level];

    public void Flush()
    {
        foreach (TargetConfig config in TargetConfigs)
            config.Target.Flush();
    }

    private bool IsLevelOn(LogLevel level) => (areLogLevelsConfiguredByTargets ? targetConfigLevels : levels)[(int)level];

    private static bool[] ToFlags(Func<LogLevel, bool> isOn) =>
        [.. Enumerable.Range(0, LogLevels.Count).Select(level => isOn((LogLevel)level))];

    /// <summary>Null when there is no bound for the key.</summary>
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
