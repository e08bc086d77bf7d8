namespace Kestrane.Engine.Tests;

public class WindowShould
{
    /// <summary>Each system finds the library by that name alone, and the tests run on only one of them.</summary>
    [Theory]
    [InlineData("win-x64", SdlEvents.ON_WINDOWS)]
    [InlineData("osx", SdlEvents.ON_MACOS)]
    [InlineData("linux-x64", SdlEvents.ON_LINUX)]
    public void AskForTheWindowLibraryByTheNameItHasOnEachSystem(string system, string name) =>
        Assert.True(File.Exists(Path.Combine(AppContext.BaseDirectory, "runtimes", system, "native", name)));

    /// <summary>The numbers are those of the library's window events, which come in another way on each system.</summary>
    [Theory]
    [InlineData("Windows", new byte[] { 7 }, new byte[] { 9 })]
    [InlineData("Linux", new byte[] { 2, 7 }, new byte[] { 9, 1 })]
    [InlineData("macOS", new byte[] { 2, 7 }, new byte[] { 1 })]
    [InlineData("macOS, hidden by Cmd+H", new byte[] { 2 }, new byte[] { 1 })]
    public void BeDrawnAgainWhenItComesBack(string system, byte[] leaving, byte[] returning)
    {
        bool isMinimised = false;
        foreach (byte change in leaving)
            isMinimised = SdlEvents.IsMinimisedAfter(change, isMinimised);
        Assert.True(isMinimised, system);

        foreach (byte change in returning)
            isMinimised = SdlEvents.IsMinimisedAfter(change, isMinimised);
        Assert.False(isMinimised, system);
    }

    [Fact]
    public void KeepTheScreenOnUntilAGamepadHasRestedForMinutes()
    {
        using HeadlessGame game = new(typeof(WindowShould).Assembly);
        Assert.False(game.Host.Input.IsPlayedByGamepad);

        game.PressGamepad(isDown: true);
        game.PressGamepad(isDown: false);
        game.Run(240f);
        Assert.True(game.Host.Input.IsPlayedByGamepad);

        game.Run(120f);
        Assert.False(game.Host.Input.IsPlayedByGamepad);
    }

    [Fact]
    public void BeSharpOnScreensOfDoubleDensity() => Assert.True(DenseWindow.Allow());
}
