using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Gives the presents that wait at certain levels of the unlock bar.</summary>
internal sealed class UnlockPrizes(TitleData titleData, Prizes prizes)
{
    private const string DOCUMENT = "unlock_prize";

    private readonly Config config = titleData.Read<Config>("unlock_config");

    [Procedure("GrantUnlockPrize")]
    public void GrantUnlockPrize(PlayerSession player)
    {
        Unlock? unlock = config.Unlocks.Find(unlock => unlock.Level == player.Level && unlock.PrizeBundleId.Length > 0);
        if (unlock == null || player.Read<int>(DOCUMENT) >= player.Level)
            return;

        prizes.Give(player, unlock.PrizeBundleId);
        player.Write(DOCUMENT, player.Level);
    }

    private sealed record Config([property: JsonPropertyName("unlocks")] List<Unlock> Unlocks);

    private sealed record Unlock(
        [property: JsonPropertyName("level")] int Level, [property: JsonPropertyName("prizeBundleId")] string PrizeBundleId = "");
}
