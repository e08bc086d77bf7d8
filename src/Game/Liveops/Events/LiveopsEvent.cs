using System.Globalization;
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>A run of a timed event, as the server has configured it for the player.</summary>
/// <typeparam name="T">The record itself.</typeparam>
public abstract class LiveopsEvent<T> where T : LiveopsEvent<T>, new()
{
    /// <summary>The level from which the event is seen, with a padlock.</summary>
    public int LockStartingLevel { get; set; }

    /// <summary>The level from which the player takes part.</summary>
    public int StartingLevelAvailable { get; set; }
    public bool IsLocked { get; set; }

    /// <summary>As of the last request; never below 0.</summary>
    public int SecondsRemaining { get; set; }
    public DateTime StartDate { get; set; }
    public DateTime EndDate { get; set; }

    /// <summary>Identifies the run, together with its dates.</summary>
    public string Id { get; set; } = "";

    /// <summary>The button's label in the popup that a press on the padlock opens.</summary>
    public string UnlockPopupButtonLabel { get; set; } = "";

    /// <summary>The moments at which a waiting event begins.</summary>
    public Triggers Triggers { get; set; } = new(null);

    /// <summary>A <see cref="LiveopsStatus"/>.</summary>
    public int Status { get; set; }
    public int DurationInSeconds { get; set; }

    /// <summary>The run is one of several phases that follow each other.</summary>
    public bool IsConsecutive { get; set; }
    public int ChainIndex { get; set; }
    public int ChainTotal { get; set; }

    public string Title { get; set; } = "";
    public string TimerTextColor { get; set; } = "";

    /// <summary>Null for events in which nothing is spent.</summary>
    public EventTools? Tools { get; private set; }

    /// <summary>Says what brings more of the event's tools.</summary>
    public string SourceOfTools => (Tools ?? new EventTools()).more;
    public List<Dictionary<string, object?>> DynamicImages { get; set; } = [];

    /// <summary>The amount of the event's currency with which the player starts this run.</summary>
    public long FirstBalance { get; set; }

    /// <summary>The event's popup may open by itself, once in each run.</summary>
    public bool TriggerEntryPopup { get; set; }

    /// <summary>The run's dates as reports name them.</summary>
    public (string Key, object? Value)[] ReportedDates =>
    [
        ("event_start_timestamp", Dates.GetAnalyticsTimestamp(StartDate)), ("event_end_timestamp", Dates.GetAnalyticsTimestamp(EndDate)),
    ];

    /// <summary>The run's place among its phases as reports name it.</summary>
    public (string Key, object? Value)[] ReportedPhase =>
    [
        ("consecutive_index", IsConsecutive ? ChainIndex : 1), ("total_consecutive_index", IsConsecutive ? ChainTotal : 1),
    ];

    public bool IsActive => Status == (int)LiveopsStatus.InProgress;
    public string UninqueId => GetUniqueId();

    /// <summary>Identifies the run on the device, together with its dates.</summary>
    protected virtual string RunId => Id;

    /// <summary>The name by which the server knows the event.</summary>
    protected string LiveopsId { get; private set; } = "";

    /// <summary>Reads the event's configuration; null when the server hasn't told its time.</summary>
    /// <param name="res">The configuration as text.</param>
    /// <param name="config">The player's state in this event.</param>
    public static async Task<T?> Init(string liveopsId, string res, Client client, Catalog catalog, LiveopsConfig config)
    {
        var made = new T { LiveopsId = liveopsId };
        if (await made.Init(client, res, catalog, config) is not { } serverTime)
            return null;

        made.GetSecondsRemaining(serverTime);
        return made;
    }

    public virtual void LevelChanged(int level) => IsLocked = level < StartingLevelAvailable;

    public int GetSecondsRemaining(DateTime serverTime) =>
        SecondsRemaining = (int)Math.Clamp((EndDate - serverTime).TotalSeconds, 0, int.MaxValue);

    public bool IsLastPhase() => !IsConsecutive || ChainIndex == ChainTotal;

    /// <summary>The values for the views. Events add their own.</summary>
    public virtual Dictionary<string, object?> ConvertToDictionary() => new()
    {
        ["startDate"] = StartDate,
        ["endDate"] = EndDate,
        ["seconds_remaining"] = SecondsRemaining,
        ["startingLevel"] = LockStartingLevel,
        ["startingLevelAvailable"] = StartingLevelAvailable,
        ["isLocked"] = IsLocked,
        ["show_timer"] = true,
        ["triggers"] = Triggers,
        ["status"] = Status,
        ["id"] = Id,
        ["title"] = Title,
        ["dynamicImages"] = DynamicImages,
        ["timerTextColor"] = TimerTextColor,
    };

    /// <summary>
    /// Reads the event's own part: <c>Take(settings = Json.Read&lt;TrailStructure&gt;(res), config)</c> does what all have in common.
    /// </summary>
    /// <returns>The server's time.</returns>
    protected abstract Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config);

    /// <summary>Takes over dates, levels, pictures and whatever else all events have.</summary>
    /// <exception cref="FormatException">A date can't be read.</exception>
    /// <exception cref="System.Text.Json.JsonException">A part is missing.</exception>
    protected void Take<TConfig>(EventStructure<TConfig>? structure, LiveopsConfig state) where TConfig : LiveopsStructure
    {
        if (structure is not { config: { } config, schedule: { } schedule, art: { } art })
            throw new System.Text.Json.JsonException($"The configuration of {LiveopsId} isn't complete");

        Id = $"{config.id}_{art.id}";
        (Title, TimerTextColor, UnlockPopupButtonLabel) = (config.title, config.timer_text_color, config.unlock_popup_button_label);
        Tools = config.tools;
        string end = string.IsNullOrEmpty(schedule.client_end_time) ? schedule.end_time : schedule.client_end_time;
        (StartDate, EndDate) = (Dates.ReadServerDate(schedule.start_time), Dates.ReadServerDate(end));
        (LockStartingLevel, StartingLevelAvailable) = (config.starting_level_lock, config.starting_level_available);
        DynamicImages = art.images;
        Triggers = new Triggers(config.triggers);
        TriggerEntryPopup = config.trigger_entry_popup;
        LevelChanged(state.playerLevel);

        Status = state.status;
        FirstBalance = state.virtualCurrency ?? 0;
        IsConsecutive = state.isConsecutive ?? false;
        ChainIndex = state.chainIndex ?? 0;
        ChainTotal = state.chainTotal ?? 0;
    }

    private string GetUniqueId()
    {
        string phase = IsConsecutive ? $"_{ChainIndex}" : "";

        // A run that lasts for a time from a certain level on has no end date before that, and must keep its id afterwards.
        string end = DurationInSeconds > 0 ? "" : EndDate.ToString("s", CultureInfo.InvariantCulture);
        return string.Create(CultureInfo.InvariantCulture, $"{RunId}{phase}_{StartDate:s}_{end}");
    }
}
