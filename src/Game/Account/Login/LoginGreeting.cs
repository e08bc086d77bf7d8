using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Greets the player while the game loads.</summary>
internal sealed class LoginGreeting(LoginManager login)
{
    private readonly DateTimeOffset timeOfDay = login.Clock.Provider.GetLocalNow();

    /// <summary>Shows greetings while the game loads. If they can't be read, the game starts without them.</summary>
    public void Display(TitleData titleData) => Greet(titleData).Forget("Greeting the player");

    private async Task Greet(TitleData titleData)
    {
        Dictionary<string, string> values =
            titleData.GetValues(["loading_messages", "loading_message_delays", "loading_message_durations", "time_of_day"]);
        var messages = Json.Read<Dictionary<string, List<string>>>(values["loading_messages"])!;
        var delays = Json.Read<Dictionary<string, float>>(values["loading_message_delays"])!;
        var durations = Json.Read<Dictionary<string, float>>(values["loading_message_durations"])!;
        string? greeting = GetTimeOfDay(Json.Read<TimesOfDay>(values["time_of_day"])!);

        for (int i = 0; i < messages.Count; i++)
        {
            await login.Clock.Delay(delays.GetValueOrDefault($"delay{i}"), login.UntilDestroyed);
            if (messages.GetValueOrDefault($"message{i}") is not { Count: > 0 } texts)
                return;

            string text = texts[login.Luck.Next(texts.Count)];
            login.greetingMessageHandler.DisplayMessage(greeting == null ? text : text.Replace("{0}", greeting));
            await login.Clock.Delay(durations.GetValueOrDefault($"duration{i}"), login.UntilDestroyed);
        }
    }

    /// <summary>Uses the hour of the login, even if loading takes longer.</summary>
    private string? GetTimeOfDay(TimesOfDay times) => times.timeOfDay.Zip(times.startHour, times.endHour)
        .FirstOrDefault(part => Hour(part.Second) <= timeOfDay.Hour && timeOfDay.Hour < Hour(part.Third)).First;

    private static int Hour(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int hour) ? hour : 0;

    /// <summary>Three parallel lists; the end hour is exclusive.</summary>
    private sealed class TimesOfDay
    {
        public List<string> timeOfDay = [], startHour = [], endHour = [];
    }
}
