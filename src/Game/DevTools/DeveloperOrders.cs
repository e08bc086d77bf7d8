using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The developer's orders behind <c>--dev</c>: <c>level=13,CN=50000,item=pack_3,extra=On</c>,
/// <c>wins=4,duel=won</c> for a duel that runs, <c>first</c> for what players have after their first steps, <c>money</c> for a shop on
/// trial, or <c>rich</c>, <c>albums</c>, <c>chase</c> and <c>reset</c>. They are carried out once, right after the login, so that the game
/// starts as if it had always been so.
/// </summary>
internal sealed class DeveloperOrders
{
    private const int CURRENCY_LENGTH = 2;
    private const string MONEY = "money";

    private readonly List<(string Text, Func<Client, Task> Give)> orders;

    /// <summary>Throws a <see cref="FormatException"/> that names the order it can't read.</summary>
    public DeveloperOrders(string text)
    {
        orders = [.. text.Split(',').Select(order => (order, Read(order)))];
        HasTrialMoney = orders.Exists(order => order.Text == MONEY);
    }

    public bool IsDone => orders.Count == 0;

    /// <summary>Purchases for real money succeed without a payment.</summary>
    public bool HasTrialMoney { get; }

    /// <summary>Carries out the orders. One that the server refuses is reported, and the game starts nevertheless.</summary>
    public async Task Give(Client client, GameHost game)
    {
        foreach ((string text, Func<Client, Task> give) in orders)
        {
            try
            {
                await give(client);
                game.Note($"Done for developers: {text}");
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                game.Report($"The server refuses \"{text}\"", failure);
            }
        }

        orders.Clear();
    }

    private static Func<Client, Task> Read(string order) => order.Split('=') switch
    {
        ["reset"] => client => client.CheatResetPlayer("", CheatUtils.GetAppPlatform()),
        // The server was started with this setting already.
        [MONEY] => _ => Task.CompletedTask,
        ["albums"] => client => client.CheatFillAlbums(),
        ["chase"] => client => client.CheatFillMidChaseAlbums(),
        ["rich"] => client => new CheatService(client).GiveFullBalance(),
        ["first"] => client => new CheatService(client).GiveFirstBalance(),
        ["level", var level] => Set(ReadNumber(level), (client, number) => client.CheatSetLevel((int)Math.Min(number, int.MaxValue))),
        ["duel", var outcome] => client => client.DuelRpc.CheatForceDuelOutcome(outcome),
        ["wins", var wins] => Set(ReadNumber(wins), (client, number) => client.DuelRpc.CheatSetDuelWins((int)Math.Min(number, int.MaxValue))),
        ["item", var item] => client => client.GrantItemsToPlayer(item, 1, "", ""),
        ["extra", var mode] when Enum.GetNames<ForceExtraRewardMode>().Contains(mode) => client => client.CheatForceExtraReward(mode),
        [{ Length: CURRENCY_LENGTH } code, var amount] => Set(
            ReadNumber(amount), (client, number) => client.CheatSetBalance(new Dictionary<string, long> { [code] = number })),
        _ => throw new FormatException($"--dev doesn't know \"{order}\"."),
    };

    private static Func<Client, Task> Set(long number, Func<Client, long, Task> call) => client => call(client, number);

    private static long ReadNumber(string text) =>
        long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out long number)
            ? number : throw new FormatException($"{text} is no amount.");
}
