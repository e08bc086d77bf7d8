using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>The start times of offers that run from the moment the player first sees them. Stored on the device.</summary>
internal static class TimerPacks
{
    public const string KEY = "timerPacks";

    public static Dictionary<string, string> Read(Preferences preferences)
    {
        try
        {
            return Json.Read<Dictionary<string, string>>(preferences.GetText(KEY)) ?? [];
        }
        catch (JsonException)
        {
            // If the stored times can't be read, the offers start anew.
            return [];
        }
    }

    /// <param name="begun">Null removes the start time.</param>
    public static void Set(Preferences preferences, string timerId, string? begun)
    {
        Dictionary<string, string> packs = Read(preferences);
        if (begun == null)
            packs.Remove(timerId);
        else
            packs[timerId] = begun;
        Write(preferences, packs);
    }

    public static void Write(Preferences preferences, Dictionary<string, string> packs)
    {
        preferences.SetText(KEY, Json.Write(packs));
        preferences.Save();
    }
}
