using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Gives the presents of the unlock bar, each at a certain level.</summary>
internal sealed class UnlockPrizes(TitleData titleData, EventPrizes prizes, OwnedCharacters characters, Catalog catalog) : IActionListener, ILoginStep
{
    /// <summary>The last level whose present was given.</summary>
    private const string DOCUMENT = "unlock_prize";

    private readonly Config config = titleData.Read<Config>("unlock_config");

    /// <summary>The ids of all items that levels bring.</summary>
    public IEnumerable<string> Items => config.Unlocks
        .SelectMany(unlock => new[] { unlock.CharacterId, unlock.PrizeBundleId, unlock.BackupPrizeBundleId }).Where(id => id != "");

    /// <summary>
    /// Pays the present of the player's level, and returns it with the level. If the game is a level ahead of the server, it asks again.
    /// </summary>
    [Procedure("GrantUnlockPrize")]
    public Reply GrantUnlockPrize(PlayerSession player) =>
        WaitingPrizes.Find(player, Id(player.Level)) is { IsPaid: true } given
            ? new Reply(player.Level, given, IsNew: false)
            : new Reply(player.Level, Pay(player, player.Level), IsNew: true);

    /// <summary>
    /// Lists the new level's present until the game asks for it. If the game never asked for that of the level before, it is paid now.
    /// </summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not IslandCompleted completed || !config.IsActive)
            return;

        if (WaitingPrizes.Find(player, Id(completed.Level)) is { IsPaid: false })
            Pay(player, completed.Level);
        if (Find(player.Level) != null)
            WaitingPrizes.Add(player, new WaitingPrize(Id(player.Level), WaitingSources.UNLOCK, player.Level, IsPaid: false));
    }

    /// <summary>Gives the player characters whose unlock was moved to a level that the player has passed.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        int last = player.Read<int>(DOCUMENT);
        foreach (Unlock passed in config.Unlocks.Where(unlock => unlock.Level <= last && catalog.Has(unlock.CharacterId)))
            characters.Receive(player, catalog[passed.CharacterId]);
    }

    private static string Id(int level) => $"{WaitingSources.UNLOCK}_{level}";

    private Unlock? Find(int level) =>
        config.Unlocks.Find(unlock => unlock.Level == level && (unlock.PrizeBundleId != "" || catalog.Has(unlock.CharacterId)));

    /// <summary>Pays the prize of a level once, and lists it until the player has seen it.</summary>
    private WaitingPrize? Pay(PlayerSession player, int level)
    {
        WaitingPrizes.Remove(player, Id(level));
        if (Find(level) is not { } unlock || player.Read<int>(DOCUMENT) >= level)
            return null;

        player.Write(DOCUMENT, level);
        if (Give(player, unlock) is not { } item)
            return null;

        var given = new WaitingPrize(Id(level), WaitingSources.UNLOCK, level, new PrizeBundle { bundle_id = item });
        WaitingPrizes.Add(player, given);
        return given;
    }

    /// <summary>Gives the present, and returns the id of its item. Without one besides the character, that is the character's id.</summary>
    private string? Give(PlayerSession player, Unlock unlock)
    {
        if (catalog.Has(unlock.CharacterId))
            characters.Receive(player, catalog[unlock.CharacterId]);
        if (unlock.PrizeBundleId == "")
            return unlock.CharacterId;

        PrizeBundle prize = prizes.For(player).GetValidPrizeBundle(new BundleSet
        {
            prize_bundle = new() { bundle_id = unlock.PrizeBundleId },
            backup_prize_bundle = new() { bundle_id = unlock.BackupPrizeBundleId },
        });
        prizes.Pay(player, prize, multipliersId: null);
        return prize.IsEmpty() ? null : prize.bundle_id;
    }

    /// <param name="Prize">The prize; null if there is none, or if the player has seen it.</param>
    /// <param name="IsNew">Whether it was paid just now. Balances that the game has read before don't include it then.</param>
    internal sealed record Reply(int Level, WaitingPrize? Prize, bool IsNew);

    private sealed record Config
    {
        [JsonPropertyName("unlockBarIsActive")]
        public bool IsActive { get; init; }

        [JsonPropertyName("unlocks")]
        public List<Unlock> Unlocks { get; init; } = [];
    }

    private sealed record Unlock(
        [property: JsonPropertyName("level")] int Level, [property: JsonPropertyName("characterId")] string CharacterId = "",
        [property: JsonPropertyName("prizeBundleId")] string PrizeBundleId = "",
        [property: JsonPropertyName("backupPrizeBundleId")] string BackupPrizeBundleId = "");
}
