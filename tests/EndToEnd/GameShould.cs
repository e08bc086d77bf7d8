using System.Runtime.InteropServices;

namespace Kestrane.EndToEnd;

public sealed partial class GameShould : IDisposable
{
    private const int SIGTERM = 15;

    /// <summary>Enough turns to reach the first pillars, even on a busy machine.</summary>
    private const int MOST_TURNS = 40;

    private const int LONG_PRESS = 2500;
    private const int COIN_VALUE = 100, FEWEST_COINS = 4, MOST_COINS = 7;

    /// <summary>
    /// The milliseconds for which the button is held. The first four each suit one of the four distances to the next pillar. On a busy
    /// machine the button is released late and the game's clock falls behind, so after each miss the next value is tried.
    /// </summary>
    private static readonly int[] bridges = [1050, 800, 1400, 600, 2000, 3000];

    /// <summary>
    /// Places in hundredths of the window: the mark before every neighbour's first building, and the button that leads home from a steal.
    /// </summary>
    private static readonly (int, int, int, int) firstBuilding = (18, 36, 18, 10), home = (50, 88, 50, 11);

    private static readonly (int, int, int, int) build = (60, 60, 40, 25), guest = (40, 20, 20, 70);

    /// <summary>
    /// The places of a popup's main button and of its close button. The gift of the day, which comes first, has no close button.
    /// </summary>
    private static readonly (int, int, int, int) invitation = (30, 60, 35, 10), cross = (82, 18, 13, 16);

    /// <summary>The right end of the button that leads to a raid. Further left, the raid has orange things of its own.</summary>
    private static readonly (int, int, int, int) raid = (57, 61, 13, 6);

    private static readonly (int, int, int, int)[] chests =
        [.. from y in new[] { 36, 49, 62 } from x in new[] { 12, 40, 68 } select (x, y, 20, 9)];

    /// <summary>
    /// The prizes on every new player's pillars before the first raid, in coin values. The coins for each gap come in addition.
    /// </summary>
    private static readonly int[] firstTreasures = [3, 8, 0];

    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-").FullName;

    private readonly StoredPlayer player;
    private readonly RealScreen screen;

    public GameShould()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && X11.IsThere, "There is no screen.");
        player = new StoredPlayer(folder);
        screen = new RealScreen();
    }

    public void Dispose()
    {
        screen.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void LetThePlayerBuildABridgeAndFindTheBoardAgainOnTheNextDay()
    {
        using (var first = new RealGame(folder))
        {
            Enter(first);
            first.WaitForBoard();
            first.PressUntil("the build button", build, IsOrange, 500, () => CountTurns() == 1);

            first.Resize(700, 900);
            first.WaitFor("the build button in its new place", () => first.Find(build, IsOrange) != null);
            Assert.Equal(0, first.Close());
        }

        using var second = new RealGame(folder);
        second.WaitForWindow();
        second.WaitForBoard();

        foreach (string? key in new[] { null, "Return", "Escape" })
        {
            using var copy = new RealGame(folder);
            copy.CloseNotice(second, key);
            (int exitCode, string errors) = copy.WaitForEnd();
            Assert.Equal(1, exitCode);
            Assert.Contains("already running", errors);
        }

        Assert.Equal(0, kill(second.Id, SIGTERM));
        Assert.Equal(0, second.WaitForEnd().ExitCode);
        Assert.DoesNotContain("rror", second.Log);
    }

    [Fact]
    public void TeachNewPlayersToBuildAndToRaid()
    {
        using var game = new RealGame(folder, isFirstStep: true);
        Enter(game);
        PressThrough("the chosen animal", (30, 68, 40, 10), IsOrange, "move_to_island_screen");
        PressThrough("the tent's plot", (23, 46, 20, 12), (_, _, _) => true, "item_selected");
        PressThrough("the price of the tent", (60, 75, 35, 12), IsGreen, "item_build_clicked");
        game.PressUntil("the flowers' plot", (57, 46, 20, 12), (_, _, _) => true, 50, () => CountNews("item_selected") == 2);
        game.PressUntil("the price of the flowers", (60, 75, 35, 12), IsGreen, 50, () => CountNews("item_build_clicked") == 2);
        game.PressUntil("the way to the bridges", (40, 92, 20, 8), (_, _, _) => true, 50, () => CountNews("move_to_step_screen") == 1);

        // In the lessons a bridge can't become too long, and after some failures neither can later ones.
        PressThrough("the build button", build, IsOrange, "step_1", LONG_PRESS);
        PressThrough("the build button", build, IsOrange, "step_2", LONG_PRESS);
        PressOn(() => CountNews("social_turn") > 0, (firstBuilding, IsRed));
        PressThrough("the way home", (25, 88, 50, 11), IsGreen, "step_3");

        PressThrough("the build button", build, IsOrange, "step_4", LONG_PRESS);
        PressOn(() => CountNews("step_5") > 0, [.. chests.Select(chest => (chest, (Func<int, int, int, bool>)IsWood)), (home, IsGreen)]);
        PressThrough("the build button", build, IsOrange, "step_6", LONG_PRESS);
        PressThrough("the reward", (30, 62, 35, 18), IsGreen, "ftue_claim_reward");
        Assert.Equal((100, 2, 2), (player.Read("balance", "ST"), player.Read("balance", "XP"), player.Read("balance", "SH")));

        void PressThrough(string what, (int, int, int, int) part, Func<int, int, int, bool> isColor, string news, int milliseconds = 50) =>
            game.PressUntil(what, part, isColor, milliseconds, () => CountNews(news) > 0);

        // Builds, follows the invitation to a raid, and plays that. What passes by may have the colours of these things, so none of them tells how far
        // the player has come.
        void PressOn(Func<bool> isOver, params ((int, int, int, int) Part, Func<int, int, int, bool> IsColor)[] things) =>
            game.WaitFor("the end of the raid", () =>
            {
                game.PressIfThere(build, IsOrange, LONG_PRESS);
                game.PressIfThere(raid, IsOrange, 50);
                foreach ((var part, var isColor) in things.TakeWhile(_ => !isOver()))
                    game.PressIfThere(part, isColor, 50);
                return isOver();
            });

        int CountNews(string news) => game.Log.Split($"Tutorial: {news}").Length - 1;
    }

    [Fact]
    public void PayForTheFirstTurnsWhatTheyAreWorth()
    {
        using var game = new RealGame(folder);
        Enter(game);
        game.WaitForBoard();
        (long coins, long steps) = (player.Read("balance", "CN"), player.Read("balance", "ST"));
        int won = 0;
        for (int turn = 1; won < firstTreasures.Length; turn++)
        {
            Assert.InRange(turn, 1, MOST_TURNS);
            int missed = turn - 1 - won;
            game.PressUntil("the build button", build, IsOrange, bridges[missed % bridges.Length], () => CountTurns() == turn);
            Assert.Equal(--steps, player.Read("balance", "ST"));

            long earned = player.Read("balance", "CN") - coins;
            if (earned == 0)
                continue;

            int treasure = firstTreasures[won++];
            Assert.Contains(earned, Enumerable.Range(FEWEST_COINS, MOST_COINS - FEWEST_COINS + 1)
                .Select(way => (long)COIN_VALUE * (way + treasure)));
            coins += earned;
        }
    }

    /// <summary>The next two pillars hold an attack and a steal.</summary>
    [Fact]
    public void BringHomeWhatAnAttackAndAStealHaveWon()
    {
        using (var first = new RealGame(folder))
        {
            Enter(first);
            first.WaitForBoard();
            Assert.Equal(0, first.Close());
        }

        player.Write("statistic", "Level", 2);
        player.Expect("Attack", "Steal", "sog");
        using var game = new RealGame(folder);
        game.WaitForWindow();
        game.WaitForBoard();
        game.Press("the gift of the day", (25, 76, 50, 12), IsGreen);
        game.WaitFor("what the level brings", () => game.Find(cross, IsRed) != null);
        game.PressUntil("what the level brings", invitation, IsGreen, 50, () => game.Find(cross, IsRed) == null);

        BuildToRaid(1);
        long coins = player.Read("balance", "CN");
        game.PressUntil("a building", firstBuilding, IsRed, 50, () => player.Read("balance", "CN") > coins);
        game.Press("the way home", (25, 88, 50, 11), IsGreen);

        BuildToRaid(2);
        coins = player.Read("balance", "CN");
        Steal(game, () => player.Read("balance", "CN") > coins);

        void BuildToRaid(int number) => game.PressUntil("the build button", build, IsOrange, bridges, () => player.CountRaids() == number);
    }

    /// <summary>Starts as a guest, and closes the popup that greets the player.</summary>
    private static void Enter(RealGame game)
    {
        game.WaitForWindow();
        game.Press("the way in as a guest", guest, IsGreen);
        game.PressUntil("the way in as a guest", guest, IsGreen, 50, () => game.Find(guest, IsGreen) == null);
    }

    /// <summary>Opens chests until the way home is there. Something else may be green before, and a press on that does nothing.</summary>
    private static void Steal(RealGame game, Func<bool> isHome)
    {
        int next = 0;
        game.PressUntil("the way home", home, IsGreen, 50, () =>
        {
            if (isHome())
                return true;

            game.PressIfThere(chests[next++ % chests.Length], IsWood, 50);
            return false;
        });
    }

    private static bool IsGreen(int red, int green, int blue) => green > 150 && red < green - 60 && blue < green - 90;
    private static bool IsOrange(int red, int green, int blue) => red > 225 && green is > 100 and < 185 && blue < 90;

    private static bool IsRed(int red, int green, int blue) => red > 215 && green < 115 && blue < 100;
    private static bool IsWood(int red, int green, int blue) => red is > 130 and < 235 && green > blue + 25 && red > green + 35;

    private long CountTurns() => player.Read("statistic", "steps");

    [LibraryImport("libc")]
    private static partial int kill(int process, int signal);
}
