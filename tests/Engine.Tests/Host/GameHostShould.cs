namespace Kestrane.Engine.Tests;

public class GameHostShould : HeadlessTest
{
    [Fact]
    public void AllocateNothingInAnIdleFrame()
    {
        for (int i = 0; i < 200; i++)
            Scene.Add<Transform>().Add<Turning>();

        Game.Run(1f);
        Assert.Equal(0, Allocation.Of(Host.RunFrame));
    }

    [Fact]
    public void RefuseADataFolderThatIsInUse()
    {
        string folder = Host.App.DataFolder;
        Assert.Throws<AlreadyRunningException>(() => new HeadlessGame(typeof(HeadlessTest).Assembly, folder));
        Assert.Same(Host, GameHost.Current);

        Host.Preferences.SetInt("Music", 1);
        Host.Dispose();
        using HeadlessGame next = new(typeof(HeadlessTest).Assembly, folder);
        Assert.Equal(1, next.Host.Preferences.GetInt("Music"));
    }

    /// <summary>The folder holds the device's id, and any program that can read it can log in as the player.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void KeepItsDataFromOtherUsers(bool isOfOlderVersion)
    {
        if (OperatingSystem.IsWindows())
            return;

        string parent = Directory.CreateTempSubdirectory("private-").FullName, folder = Path.Combine(parent, "data");
        if (isOfOlderVersion)
        {
            Directory.CreateDirectory(folder);
            foreach (string file in (string[])["running.lock", "preferences.json.new"])
                File.WriteAllText(Path.Combine(folder, file), "");
        }

        using (HeadlessGame game = new(typeof(HeadlessTest).Assembly, folder))
            game.Host.Preferences.SetInt("Music", 1);

        const UnixFileMode OTHERS = ~(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        foreach (string path in (string[])[folder, .. Directory.GetFiles(folder, "preferences*")])
            Assert.Equal(UnixFileMode.None, File.GetUnixFileMode(path) & OTHERS);
        Directory.Delete(parent, recursive: true);
    }

    [Fact]
    public void EndItsObjectsAndReportItsEnd()
    {
        Watched watched = Scene.Add<Watched>();
        string stepsAtQuit = "none";
        Host.App.OnQuit += () => stepsAtQuit = watched.Steps;
        Host.Dispose();

        Assert.Equal("created enabled", stepsAtQuit);
        Assert.Equal("created enabled disabled destroyed", watched.Steps);
        Assert.Null(GameHost.Current);
    }

    [Fact]
    public void ReportErrorsOfOtherThreadsOnItsOwn()
    {
        Game.ExpectsErrors = true;
        int toldOn = 0;
        Host.OnError += (_, _) => toldOn = Environment.CurrentManagedThreadId;
        Host.HoldClockFor(Task.Run(() => Host.Report("It was made to fail")));
        Game.RunFrame();

        Assert.Equal(Environment.CurrentManagedThreadId, toldOn);
    }

    [Fact]
    public void WriteErrorsToALogThatStaysSmall()
    {
        Game.ExpectsErrors = true;
        string line = new('x', 1000);
        for (int i = 0; i < 2000; i++)
            Host.Report($"{i} {line}");

        for (int i = 0; i < 500; i++)
            Host.Report("The same again");

        Host.Report("The last");
        Host.Dispose();

        FileInfo[] logs = new DirectoryInfo(Host.App.DataFolder).GetFiles("log*");
        Assert.Equal(2, logs.Length);
        Assert.True(logs.Sum(log => log.Length) < 1_200_000);
        string[] end = File.ReadAllLines(Path.Combine(Host.App.DataFolder, "log.txt"))[^3..];
        Assert.EndsWith("The same again", end[0]);
        Assert.EndsWith("(and 499 times more)", end[1]);
        Assert.EndsWith("The last", end[2]);
    }

    /// <summary>A device takes the log's place that never has room. The next game can only start when this one has released the folder.</summary>
    [Fact]
    public void GoOnWithItsLogWhenThereIsRoomAgain()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has such a device.");
        string folder = Host.App.DataFolder, log = Path.Combine(folder, "log.txt");
        File.Delete(log);
        Host.Dispose();
        File.CreateSymbolicLink(log, "/dev/full");
        using (HeadlessGame full = new(typeof(HeadlessTest).Assembly, folder))
            full.Host.Note("Nobody will read this");

        using HeadlessGame next = new(typeof(HeadlessTest).Assembly, folder);
        next.Host.Note("Nor this");
        next.Host.Note("Nor that");
        File.Delete(log);
        next.Run(2f);
        next.Host.Note("There is room");
        string[] lines = File.ReadAllLines(log);
        Assert.Equal("(lines that couldn't be written: 2)", lines[^2]);
        Assert.EndsWith("There is room", lines[^1]);
    }

    /// <summary>On Windows, whoever reads the log may keep it from being renamed. Here, a folder has taken the other name.</summary>
    [Fact]
    public void GoOnInTheSameLogWhereItCantBeRenamed()
    {
        string log = Path.Combine(Host.App.DataFolder, "log.txt");
        Directory.CreateDirectory(Path.Combine(Host.App.DataFolder, "log.old.txt", "full"));
        string line = new('x', 1000);
        for (int i = 0; i < 700; i++)
            Host.Note($"{i} {line}");

        Host.Dispose();
        Assert.Equal(700, File.ReadLines(log).Count(written => written.EndsWith(line, StringComparison.Ordinal)));
    }

    private sealed class Turning : Component
    {
        public override void Created() => StartRoutine(Turn());
        public override void Update(float deltaTime) => Transform.Parent!.Turn(new Vector3(0f, deltaTime, 0f));
        public override void LateUpdate(float deltaTime) => Transform.Position += new Vector3(deltaTime);

        private IEnumerator<Wait> Turn()
        {
            while (true)
            {
                yield return Wait.Frame;
                Transform.LocalAngles += Vector3.One;
            }
        }
    }
}
