using Kestrane.Tolvik;
using static Kestrane.Currencies;

namespace Kestrane.Tarnhold;

/// <summary>Fills the player's bank, for developers.</summary>
public sealed class CheatService(Client client)
{
    private static readonly (string Code, long Amount)[] onTutorialCompleteCurrencies =
        [(COINS, 1_800_020), (GEMS, 1), (SHIELDS, 1), (STEPS, 30), (STARS, 9)];

    private static readonly (string Code, long Amount)[] defaultBalanceCurrencies =
    [
        (COINS, 999_999_999), (PICKAXES, 150), (GEMS, 999_999), (GLOVES, 2000), (MARKET_A, 2000), (MARKET_B, 2000), (MARKET_C, 2000),
        (MARKET_D, 2000), (MARKET_E, 2000), (MARKET_F, 2000), (AXES, 5), (BATS, 10_000), (PARTNERS_SPINS, 20_000), (ROCKETS, 500), (SHIELDS, 3),
        (STEPS, 9_999_999), (SHOVELS, 35), (TRAIL_SPINS, 5000), (BLUE_STARS, 100_000), (ANIMAL_TOKENS, 100_000),
    ];

    /// <summary>Sets the balance of a player who has just finished the tutorial.</summary>
    public Task GiveFirstBalance() => client.CheatSetBalance(onTutorialCompleteCurrencies.ToDictionary());

    /// <summary>Sets a balance that no player can use up, including the events' currencies.</summary>
    public Task GiveFullBalance() => client.CheatSetBalance(defaultBalanceCurrencies.ToDictionary());
}
