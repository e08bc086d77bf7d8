using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;

namespace Kestrane.EndToEnd;

public sealed partial class GameShould : IDisposable
{
    private const int SIGTERM = 15;

    private const int TURNS = 10, LEAST_WON = 8;

    /// <summary>Ends on the next pillar, whichever of the four ways it is away.</summary>
    private const int GOOD_PRESS = 1050;
    private const int COIN_VALUE = 100, FEWEST_COINS = 4, MOST_COINS = 7;

    /// <summary>What everybody's first pillars hold besides the coins of the way: coins in coin values, and steps.</summary>
    private static readonly (int Coins, int Steps)[] FIRST_TREASURES =
        [(3, 0), (8, 0), (0, 0), (3, 0), (0, 5), (20, 0), (0, 0), (8, 0), (3, 0), (0, 5)];

    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-").FullName;

    public GameShould() => Assert.SkipUnless(OperatingSystem.IsLinux() && X11.IsThere, "There is no screen.");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void BuildABridgeOnTheFirstEveningAndBeOnTheBoardAtOnceOnTheSecond()
    {
        using (var first = new RealGame(folder))
        {
            first.WaitForWindow();
            first.Press("a green button", (40, 20, 20, 70), IsGreen);
            first.WaitForBoard();
            first.Press("the build button", (60, 60, 40, 25), IsOrange, milliseconds: 500);
            first.WaitFor("the turn on the server", () => CountTurns() == 1);

            first.Resize(700, 900);
            first.WaitFor("the build button in its new place", () => first.Find((60, 60, 40, 25), IsOrange) != null);
            Assert.Equal(0, first.Close());
        }

        using var second = new RealGame(folder);
        second.WaitForWindow();
        second.WaitForBoard();

        using (var copy = new RealGame(folder))
        {
            (int exitCode, string errors) = copy.WaitForEnd();
            Assert.Equal(1, exitCode);
            Assert.Contains("running already", errors);
        }

        Assert.Equal(0, kill(second.Id, SIGTERM));
        Assert.Equal(0, second.WaitForEnd().ExitCode);
        Assert.DoesNotContain("rror", second.Log);
    }

    [Fact]
    public void PayForTenTurnsWhatTheyAreWorth()
    {
        using var game = new RealGame(folder);
        game.WaitForWindow();
        game.Press("a green button", (40, 20, 20, 70), IsGreen);
        game.WaitForBoard();
        (long coins, long steps) = (ReadAmount("balance", "CN"), ReadAmount("balance", "ST"));
        int won = 0;
        for (int turn = 1; turn <= TURNS; turn++)
        {
            game.PressUntil("the build button", (60, 60, 40, 25), IsOrange, GOOD_PRESS, () => CountTurns() == turn);
            steps--;
            long earned = ReadAmount("balance", "CN") - coins;
            if (earned > 0)
            {
                (int treasure, int foundSteps) = FIRST_TREASURES[won++];
                Assert.Contains(earned, Enumerable.Range(FEWEST_COINS, MOST_COINS - FEWEST_COINS + 1)
                    .Select(way => (long)COIN_VALUE * (way + treasure)));
                coins += earned;
                steps += foundSteps;
            }

            Assert.Equal(steps, ReadAmount("balance", "ST"));
        }

        Assert.InRange(won, LEAST_WON, TURNS);
    }

    private static bool IsGreen(int red, int green, int blue) => green > 150 && red < green - 60 && blue < green - 90;
    private static bool IsOrange(int red, int green, int blue) => red > 225 && green is > 100 and < 185 && blue < 90;

    private long CountTurns() => ReadAmount("statistic", "steps");

    /// <summary>Of the one player who has a device; the server's own have none.</summary>
    private long ReadAmount(string kind, string code)
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, "furrowmint.db")};Mode=ReadOnly;Pooling=False");
        database.Open();
        using SqliteCommand query = database.CreateCommand();
        query.CommandText =
            "SELECT COALESCE(SUM(amount), 0) FROM amounts WHERE kind = $kind AND code = $code AND player IN (SELECT player FROM identities)";
        query.Parameters.AddWithValue("$kind", kind);
        query.Parameters.AddWithValue("$code", code);
        return (long)query.ExecuteScalar()!;
    }

    [LibraryImport("libc")]
    private static partial int kill(int process, int signal);
}
