using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Shows players what the server has counted of them.</summary>
internal sealed class Books(Content content)
{
    private readonly List<string> currencies = content.Get<NewPlayerFile>("new-player").Currencies;

    /// <summary>Every currency, also one that is younger than the player: the game needs them all.</summary>
    [Procedure("GetPlayerVirtualCurrency")]
    public Dictionary<string, long> GetBank(PlayerSession player)
    {
        Dictionary<string, long> bank = player.Balances.All();
        foreach (string code in currencies)
            bank.TryAdd(code, 0);
        return bank;
    }

    [Procedure("GetAllMissions")]
    public Missions GetAllMissions(PlayerSession player) =>
        new([.. player.Counters.All().Select(counter => new Challenge(counter.Key, counter.Value))]);

    /// <summary>The game's own report of a past day. The turns themselves were booked when they were played.</summary>
    [Procedure("DailyStepsSpent")]
    public void DailyStepsSpent(PlayerSession _)
    {
    }

    internal sealed record Missions([property: JsonPropertyName("missions")] List<Challenge> Challenges);

    internal sealed record Challenge(
        [property: JsonPropertyName("challenge_type")] string Type, [property: JsonPropertyName("challenge_value")] long Value);
}
