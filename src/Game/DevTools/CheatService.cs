using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Fills the player's purse for those who build the game.</summary>
public sealed class CheatService(Client client)
{
    private static readonly (string Code, long Amount)[] onTutorialCompleteCurrencies =
        [("CN", 1_800_020), ("GM", 1), ("SH", 1), ("ST", 30), ("XP", 9)];

    private static readonly (string Code, long Amount)[] defaultBalanceCurrencies =
    [
        ("CN", 999_999_999), ("DM", 150), ("GM", 999_999), ("JB", 2000), ("MA", 2000), ("MB", 2000), ("MC", 2000), ("MD", 2000), ("ME", 2000),
        ("MF", 2000), ("PC", 5), ("PI", 10_000), ("PS", 20_000), ("RO", 500), ("SH", 3), ("ST", 9_999_999), ("SV", 35), ("TS", 5000),
        ("BS", 100_000), ("AT", 100_000),
    ];

    /// <summary>What players have after their first steps.</summary>
    public Task GiveFirstBalance() => client.CheatSetBalance(onTutorialCompleteCurrencies.ToDictionary());

    /// <summary>More than anybody can spend, of the events' currencies too.</summary>
    public Task GiveFullBalance() => client.CheatSetBalance(defaultBalanceCurrencies.ToDictionary());
}
