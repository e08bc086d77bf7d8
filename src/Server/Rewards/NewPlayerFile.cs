namespace Kestrane.Server;

/// <param name="Tutorial">Whether new players begin with the tutorial.</param>
/// <param name="AsksAge">Whether the game asks players for their age.</param>
/// <param name="CanWithdraw">Whether the settings have a link to the form for withdrawing from purchases.</param>
/// <param name="Balances">The balances at the start, besides full energy and the coins for the first building.</param>
/// <param name="Currencies">All currencies. The game needs a balance for each, even if it is 0.</param>
public sealed record NewPlayerFile(
    bool Tutorial, bool AsksAge, bool CanWithdraw, Dictionary<string, long> Balances, List<string> Characters, List<string> Currencies);
