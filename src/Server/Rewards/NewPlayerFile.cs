namespace Kestrane.Server;

/// <param name="Tutorial">Whether new players are led through the tutorial first.</param>
/// <param name="AsksAge">Whether players have to say how old they are.</param>
/// <param name="CanWithdraw">Whether the settings lead to the form for giving purchases back.</param>
/// <param name="Balances">Balances besides full energy and the coins for the first building.</param>
/// <param name="Currencies">Every currency there is: the game needs them all in the bank, also at 0.</param>
public sealed record NewPlayerFile(
    bool Tutorial, bool AsksAge, bool CanWithdraw, Dictionary<string, long> Balances, List<string> Characters, List<string> Currencies);
