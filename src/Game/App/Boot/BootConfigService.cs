using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Loads the <see cref="BootConfig"/> from the content host. If that fails, the last one is used, or else the defaults. The server's settings can
/// override it from the next start on.
/// </summary>
public sealed class BootConfigService(Uri contentHost, GameHost host)
{
    private const string CACHE_KEY = "BOOT_CONFIG_CACHE_DATA";
    private const string OVERRIDE_KEY = "boot_config_override";
    private const string OVERRIDE_CACHE_KEY = "BOOT_CONFIG_OVERRIDE_CACHE_DATA";

    /// <summary>Doesn't throw when there is no network.</summary>
    public async Task<BootConfig> GetBootConfig(bool isProduction)
    {
        BootConfig? config = await FetchConfiguration(isProduction);
        if (config != null)
        {
            // Saved without the override, so that the original values return when the override is removed.
            host.Preferences.SetText(CACHE_KEY, Json.Write(config));
            host.Preferences.Save();
        }

        config ??= GetCachedConfiguration() ?? new BootConfig();
        return config.allowLiveOpsOverride ? ApplyOverride(config) : config;
    }

    /// <summary>Saves the override for the next start, or deletes the last one.</summary>
    public void UpdateOverride(TitleData titleData)
    {
        string value = titleData.GetValues([OVERRIDE_KEY]).GetValueOrDefault(OVERRIDE_KEY, "");
        if (value == "")
            host.Preferences.Delete(OVERRIDE_CACHE_KEY);
        else
            host.Preferences.SetText(OVERRIDE_CACHE_KEY, value);

        host.Preferences.Save();
    }

    private async Task<BootConfig?> FetchConfiguration(bool isProduction)
    {
        using var web = new WebRequests(host);
        try
        {
            string file = isProduction ? "boot_config.json" : "boot_config-dev.json";
            return await web.LoadJsonFromUrl<BootConfig>(new Uri(contentHost, $"configurations/{file}").AbsoluteUri);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The boot configuration can't be loaded, so the last one is used: {failure.Message}");
            return null;
        }
    }

    private BootConfig? GetCachedConfiguration()
    {
        try
        {
            return Json.Read<BootConfig>(host.Preferences.GetText(CACHE_KEY));
        }
        catch (JsonException failure)
        {
            host.Report("The stored boot configuration can't be read, so the defaults count", failure);
            host.Preferences.Delete(CACHE_KEY);
            return null;
        }
    }

    /// <summary>Merges the override into the configuration: each member replaces only the same member, also within records.</summary>
    private BootConfig ApplyOverride(BootConfig config)
    {
        string text = host.Preferences.GetText(OVERRIDE_CACHE_KEY);
        if (text == "")
            return config;

        try
        {
            JsonObject merged = JsonNode.Parse(Json.Write(config))!.AsObject();
            Merge(merged, JsonNode.Parse(text)!.AsObject());
            return Json.Read<BootConfig>(merged.ToJsonString())!;
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException or NullReferenceException or ArgumentException)
        {
            host.Report("The override of the boot configuration is invalid, and ignored", failure);
            return config;
        }
    }

    private static void Merge(JsonObject target, JsonObject changes)
    {
        foreach ((string key, JsonNode? value) in changes)
        {
            if (value is JsonObject record && target[key] is JsonObject known)
                Merge(known, record);
            else
                target[key] = value?.DeepClone();
        }
    }
}
