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

    [Fact]
    public void BeSharpOnScreensOfDoubleDensity() => Assert.True(DenseWindow.Allow());
}
