using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;

namespace Kestrane.EndToEnd;

public sealed partial class GameShould : IDisposable
{
    private const int SIGTERM = 15;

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

    private static bool IsGreen(int red, int green, int blue) => green > 150 && red < green - 60 && blue < green - 90;
    private static bool IsOrange(int red, int green, int blue) => red > 225 && green is > 100 and < 185 && blue < 90;

    /// <summary>Of the one player who has a device; the server's own have none.</summary>
    private long CountTurns()
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, "furrowmint.db")};Mode=ReadOnly;Pooling=False");
        database.Open();
        using SqliteCommand query = database.CreateCommand();
        query.CommandText =
            "SELECT COALESCE(SUM(amount), 0) FROM amounts WHERE kind = 'statistic' AND code = 'steps' AND player IN (SELECT player FROM identities)";
        return (long)query.ExecuteScalar()!;
    }

    [LibraryImport("libc")]
    private static partial int kill(int process, int signal);
}
