using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>Scales the currencies of prizes and offers by the player's level, and rounds them.</summary>
public sealed class VCMultipliersData
{
    private VCMultipliersConfig vcMultipliersConfig = new();

    public void Init(VCMultipliersConfig config) => vcMultipliersConfig = config;

    /// <summary>Factors by currency; empty for an unknown id.</summary>
    public Dictionary<string, double> GetVCMultiplierItemByPlayerLevel(string? vcMultipliersId, int playerLevel) =>
        PrizeScaling.Factors(vcMultipliersConfig, vcMultipliersId, playerLevel);

    public long GetPriceFactor(string id, int playerLevel) => PrizeScaling.PriceFactor(vcMultipliersConfig, id, playerLevel);

    public long MultiplyAndRoundValue(string? vcMultipliersId, int playerLevel, string vcKey, long vcValue) =>
        PrizeScaling.Scale(vcMultipliersConfig, vcMultipliersId, playerLevel, vcKey, vcValue);

    public long GetRoundValueByReward(string? vcMultipliersId, string vcKey, double reward) =>
        PrizeScaling.RoundValue(vcMultipliersConfig, vcMultipliersId, vcKey, reward);
}
