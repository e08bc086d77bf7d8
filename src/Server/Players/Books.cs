using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Returns the player's balances and counters.</summary>
internal sealed class Books(Content content)
{
    private readonly List<string> currencies = content.Get<NewPlayerFile>("new-player").Currencies;

    /// <summary>Returns all currencies, also those that are newer than the player, because the game needs every one.</summary>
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

    /// <summary>Does nothing: the game reports the energy spent on a past day, but the server has counted it with each turn.</summary>
    [Procedure("DailyStepsSpent")]
    public void DailyStepsSpent(PlayerSession _)
    {
    }

    internal sealed record Missions([property: JsonPropertyName("missions")] List<Challenge> Challenges);

    internal sealed record Challenge(
        [property: JsonPropertyName("challenge_type")] string Type, [property: JsonPropertyName("challenge_value")] long Value);
}
