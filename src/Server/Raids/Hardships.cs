using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Applies attacks and steals against a player, and limits their number. Raiders are other players or neighbours.</summary>
internal sealed class Hardships(
    Content content, Islands islands, Economy economy, Notifications notifications, Connections connections)
{
    private const string DOCUMENT = "hardships";

    /// <summary>The number of stored raids, which is more than can happen in a day.</summary>
    private const int REMEMBERED = 20;

    private const int ATTACKERS = 5;

    private readonly PeaceFile peace = content.Get<PeaceFile>("peace").Checked();

    /// <summary>Returns the latest raids against the player, the oldest first.</summary>
    public static List<Blow> Of(PlayerSession player) => player.Read<List<Blow>>(DOCUMENT) ?? [];

    /// <summary>Returns the latest raiders, the last one first. The player can take revenge on them.</summary>
    public static IEnumerable<string> RaidersOf(PlayerSession player) =>
        Enumerable.Reverse(Of(player)).Select(blow => blow.Raider).Distinct().Take(ATTACKERS);

    /// <summary>Whether the player can be raided at that time.</summary>
    /// <param name="isHere">Whether the player is playing now. If not, they have been away since they were last seen.</param>
    public bool MayCome(PlayerSession player, string raid, DateTimeOffset at, bool isHere)
    {
        if (IsProtected(player, at) || (isHere && LiteMode.IsOn(player)))
            return false;

        List<Blow> blows = Of(player);
        List<Blow> today = blows.FindAll(blow => ServerTime.DayOf(blow.At) == ServerTime.DayOf(at));
        if (today.Count >= peace.PerDay || (raid == OutcomeIds.STEAL && today.Count(blow => blow.Raid == raid) >= peace.StealsPerDay))
            return false;

        DateTimeOffset seen = player.LastSeen;
        bool isQuiet = isHere
            ? at >= seen.AddMinutes(peace.VisitMinutes) && blows.TrueForAll(blow => blow.At.AddMinutes(peace.MinutesBetween) <= at)
            : blows.Count(blow => blow.At > seen) < peace.PerAbsence;
        return isQuiet && (raid == OutcomeIds.STEAL ? Loot(player) > 0 : CanBeAttacked(player));
    }

    /// <summary>Whether the player is too new to be raided at all, or has nothing to be broken.</summary>
    public bool IsOutOfReach(PlayerSession player, DateTimeOffset at) => IsProtected(player, at) || !CanBeAttacked(player);

    public bool IsHere(PlayerSession player) => connections.Of(player.Id).Length > 0;

    /// <summary>Breaks the building, or uses up a shield.</summary>
    public void Attack(PlayerSession player, Raider raider, string building, DateTimeOffset at)
    {
        bool isBlocked = player.Balances[Currencies.SHIELDS] > 0;
        if (isBlocked)
            player.Balances.Take(Currencies.SHIELDS, 1);
        else
            islands.Break(player, building, raider);

        string? broken = isBlocked ? null : building;
        Remember(player, new Blow(OutcomeIds.ATTACK, at, raider.Id, raider.IsPlayer, Building: broken));
        Tell(player, raider, NotificationId.Attack, new News(raider, at) { IsBlocked = isBlocked, Building = broken });
    }

    /// <summary>Takes a small part of the player's coins, with an upper limit.</summary>
    /// <param name="got">What the raider has got. The player loses no more than that.</param>
    public void Rob(PlayerSession player, Raider raider, DateTimeOffset at, long got = long.MaxValue)
    {
        long loot = Math.Min(Loot(player), got);
        if (loot <= 0)
            return;

        player.Balances.Take(Currencies.COINS, loot);
        Remember(player, new Blow(OutcomeIds.STEAL, at, raider.Id, raider.IsPlayer, Coins: loot));
        Tell(player, raider, NotificationId.Steal, new News(raider, at) { Coins = loot });
    }

    /// <summary>Returns the player's cheapest finished building; null if there is none, or if one is broken already.</summary>
    public string? Weakest(PlayerSession player)
    {
        PlayerIsland island = islands.Of(player);
        IslandStore.Item[] built = [.. island.Store.Items.Where(item => island[item.Id] is { IsBuilt: true })];
        return built.Any(item => island[item.Id]!.IsBroken) ? null : built.MinBy(item => item.VirtualCurrencyPrices[Currencies.COINS])?.Id;
    }

    private bool IsProtected(PlayerSession player, DateTimeOffset at) =>
        player.Level < peace.FromLevel || at < player.Created.AddHours(peace.FirstHours);

    private bool CanBeAttacked(PlayerSession player) => Weakest(player) != null;

    private long Loot(PlayerSession player) => Math.Min(
        (long)(player.Balances[Currencies.COINS] * peace.StolenPart), (long)peace.MostStolen * economy.CoinValue(player.Level));

    private static void Remember(PlayerSession player, Blow blow) => player.Write(DOCUMENT, Of(player).Append(blow).TakeLast(REMEMBERED));

    private void Tell(PlayerSession player, Raider raider, NotificationId code, News news) =>
        notifications.Send(player, code, news, sender: raider.IsPlayer ? player.Players.Find(raider.Id) : null);
}
