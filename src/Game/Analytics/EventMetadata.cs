using System.Globalization;
using System.Runtime.InteropServices;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Data that is added to every event: the device, and the player's state at that moment.</summary>
internal sealed class EventMetadata
{
    private const string PLATFORM_NAME = "android-vrell";

    private static readonly string[] liteModeTables = ["steps", "attack", "steal"];
    private static readonly string[] statistics = ["steal_count", "attack_count", "joker_count", "friends_joined"];

    private readonly Player player;
    private readonly GameHost game;
    private readonly string deviceId;
    private readonly Dictionary<string, string> device;

    public EventMetadata(Player player, GameHost game)
    {
        this.player = player;
        this.game = game;
        deviceId = DeviceInfoProvider.GetReportedIdentifier(game.Preferences);
        device = new Dictionary<string, string>
        {
            ["device_dpi"] = "96",
            ["device_os"] = RuntimeInformation.OSDescription,
            ["device"] = "desktop " + RuntimeInformation.OSArchitecture,
            ["app_version"] = game.App.Version,
            ["catalog_version"] = Catalog.VERSION
        };
    }

    /// <summary>Adds the data, but keeps values that the sender has set. An event that is sent again doesn't change.</summary>
    public Dictionary<string, string> AddTo(Dictionary<string, string> payload)
    {
        payload.TryAdd("event_unique_id", Guid.NewGuid().ToString());

        if (!payload.TryAdd("client_time", Now()))
            return payload;

        var complete = new Dictionary<string, string>(payload);
        complete.TryAdd("device_id", deviceId);
        AddMissing(complete, device);
        AddMissing(complete, Describe());
        AddPlayer(complete);

        string table = complete.GetValueOrDefault("table", "");

        if (liteModeTables.Contains(table, StringComparer.OrdinalIgnoreCase))
            complete["is_lite_mode"] = Flag(player.IsInLiteMode);

        if (table == "login")
        {
            complete["android_id"] = deviceId;
            complete["gaid"] = "";
            complete.TryAdd("is_general_notifications_on", GetSwitch("GeneralNotification"));
            complete.TryAdd("is_attack_steal_notifications_on", GetSwitch("AttackStealNotification"));
        }

        // A sender sets a key to null to leave it out of the event.
        foreach ((string key, string? value) in complete)
        {
            if (value == null)
                complete.Remove(key);
        }

        return complete;
    }

    /// <summary>Adds only data that identifies neither the player nor the device.</summary>
    public Dictionary<string, string> WithoutPii(Dictionary<string, string> payload)
    {
        var complete = new Dictionary<string, string>(payload);
        complete.TryAdd("event_unique_id", Guid.NewGuid().ToString());
        complete.TryAdd("client_time", Now());
        complete.TryAdd("event_id", "1");
        AddMissing(complete, Describe());
        AddMissing(complete, device);
        return complete;
    }

    private Dictionary<string, string> Describe() => new()
    {
        ["platform"] = PLATFORM_NAME,
        ["session_elapsed_time"] = ((long)(game.Clock.RealTime * 1000)).ToString(CultureInfo.InvariantCulture),
        ["connection_type"] = "wifi"
    };

    private void AddPlayer(Dictionary<string, string> payload)
    {
        payload.TryAdd("ftue_ind", Flag(player.IsInTutorial));
        payload.TryAdd("is_scripted", Flag(player.IsInValidatedTutorial));
        payload.TryAdd("fb_ind", Flag(player.HasFacebookId()));
        payload.TryAdd("apple_ind", Flag(!player.HasFacebookId() && player.HasAppleId()));

        if (player.playerProfile is { Locations: [var location, ..] })
        {
            payload.TryAdd("country_code", location.CountryCode ?? "");
            payload.TryAdd("city_name", location.City ?? "");
        }

        foreach (string statistic in statistics)
            payload.TryAdd(statistic, player.GetStatisticForAnalytics(statistic));

        foreach ((string code, long amount) in player.virtualCurrency)
            payload.TryAdd(code, amount.ToString(CultureInfo.InvariantCulture));
    }

    private string GetSwitch(string setting) => game.Preferences.GetInt(setting, 1).ToString(CultureInfo.InvariantCulture);

    private string Now() => Dates.GetAnalyticsTimestamp(game.Clock.Provider.GetUtcNow().UtcDateTime);

    private static string Flag(bool isSet) => isSet ? "1" : "0";

    private static void AddMissing(Dictionary<string, string> payload, Dictionary<string, string> more)
    {
        foreach ((string key, string value) in more)
            payload.TryAdd(key, value);
    }
}
