using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Kestrane.Ombrix;
using Kestrane.Stage;
using CultureInfo = System.Globalization.CultureInfo;

namespace Kestrane.Tests.App;

/// <summary>
/// Data that players have stored must stay readable for every later build. The folder "OldSaves" has the data of some players, each written
/// by the game of its time and never changed since, with a list of what they owned. For a new line below whose save doesn't exist yet, the
/// present game writes one. Fields are stored under the names of their properties, so a renamed property would be empty here.
/// </summary>
public sealed class OldSavesShould
{
    [Theory]
    [InlineData("barns", 20, "2026-01-21T08:00:00Z", "2026-01-23T18:00:00Z")]
    [InlineData("dice", 16, "2026-01-14T08:00:00Z", "2026-01-16T18:00:00Z")]
    [InlineData("river", 14, "2026-01-07T08:00:00Z", "2026-01-09T18:00:00Z")]
    [InlineData("pinata", 15, "2026-01-11T08:00:00Z", "2026-01-12T10:00:00Z")]
    [InlineData("treasure", 17, "2026-01-18T08:00:00Z", "2026-01-19T10:00:00Z")]
    [InlineData("rocket", 19, "2026-01-25T08:00:00Z", "2026-01-26T10:00:00Z")]
    [InlineData("mine", 22, "2026-01-29T08:00:00Z", "2026-01-30T18:00:00Z")]
    [InlineData("jack", 25, "2026-02-01T08:00:00Z", "2026-02-02T10:00:00Z")]
    public void StillHoldEverythingThatWasStored(string name, int level, string from, string to)
    {
        (string save, string standing) = (Find(name + ".zip"), Find(name + ".json"));
        if (!File.Exists(save))
        {
            File.WriteAllText(standing, SavedPlayer.Make(save, level, from, to).ToString());
            Assert.Fail($"{save} was missing, and has been made by the present game. Check its content in {standing}, and commit both.");
        }

        JsonObject expected = JsonNode.Parse(File.ReadAllText(standing))!.AsObject();
        var start = DateTimeOffset.Parse(expected["at"]!.GetValue<string>(), CultureInfo.InvariantCulture);
        expected.Remove("at");
        var clock = new LentTime(start);
        using var server = new StartedServer(clock, saved: save);
        AssertHolds(expected, SavedPlayer.Describe(server), "");

        using var game = new StartedGame(server, start);
        clock.Source = game.Host.Clock.Provider;
        game.Start();
        game.RunToBoard();
        game.Run(5f);
        Assert.Empty(game.Find<Router>().popUps.OpenPopups.Select(popup => popup.id));
        Assert.Equal(
            expected["bank"]!.AsObject().ToDictionary(entry => entry.Key, entry => entry.Value!.GetValue<long>()), game.Player.virtualCurrency);

        // This start counts as a visit, and the building has been finished since.
        expected["statistics"]!["Sessions"] = expected["statistics"]!["Sessions"]!.GetValue<int>() + 1;
        expected["buildings"]!.AsArray()[^1]!["completed"] = true;
        AssertHolds(expected, SavedPlayer.Describe(server), "");
    }

    /// <summary>Later builds may have stored further fields.</summary>
    private static void AssertHolds(JsonNode? expected, JsonNode? found, string place)
    {
        if (expected is JsonObject fields && found is JsonObject)
        {
            // The prizes of tasks come from the present content, so they may differ.
            foreach ((string name, JsonNode? value) in fields.Where(field => !IsForContentToSay(field.Key)))
                AssertHolds(value, found[name], $"{place}/{name}");
        }
        else if (expected is JsonArray entries && found is JsonArray others && entries.Count == others.Count)
        {
            for (int i = 0; i < entries.Count; i++)
                AssertHolds(entries[i], others[i], $"{place}/{i}");
        }
        else if (place.EndsWith("/payload", StringComparison.Ordinal) && expected is JsonValue text)
            Assert.Equal(WithoutFace(text.GetValue<string>()), WithoutFace(found?.GetValue<string>()));
        else
            Assert.True(JsonNode.DeepEquals(expected, found),
                $"{place} was stored as {expected?.ToJsonString()}, but is read as {found?.ToJsonString()}.");
    }

    private static bool IsForContentToSay(string field) =>
        field.EndsWith("prize_bundle", StringComparison.Ordinal) || field == "vcMultipliers_id";

    /// <summary>The look of a neighbour who wrote a letter comes from the present content, so it may differ.</summary>
    private static string? WithoutFace(string? letter)
    {
        if (letter == null || JsonNode.Parse(letter) is not JsonObject fields)
            return letter;

        fields.Remove("avatar_url");
        return fields.ToJsonString();
    }

    private static string Find(string file, [CallerFilePath] string source = "") => Path.Combine(Path.GetDirectoryName(source)!, "OldSaves", file);
}
