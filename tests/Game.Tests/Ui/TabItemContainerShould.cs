using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

public sealed class TabItemContainerShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(TabItemContainer).Assembly);
    private readonly SampleList list;
    private readonly List<string> heard = [];

    public TabItemContainerShould()
    {
        list = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new SampleListLayout()).Sized(800f, 900f);
        list.OnListEmpty.Add(() => heard.Add("empty"));
        list.OnListFull.Add(() => heard.Add("full"));
        list.OnListNotFull.Add(() => heard.Add("not full"));
        game.RunFrame();
    }

    [Theory]
    [InlineData(0, "empty")]
    [InlineData(49, "not full")]
    [InlineData(50, "full")]
    public void ReportHowFullItIs(int count, string expected)
    {
        list.Render(People(count));
        Assert.Equal([expected], heard);
    }

    [Fact]
    public void BeginWithTheLastEntryAndReportItsButton()
    {
        list.Render(People(30));
        game.RunFrame();
        SampleEntry top = game.Host.Scenes.FindAll<SampleEntry>().MaxBy(entry => entry.Transform.Position.Y)!;
        Assert.Equal("29", top.Id);

        game.Click(top.buttons[0].clickButton!);
        Assert.Equal(["Visit 29"], list.Tapped);
    }

    public void Dispose() => game.Dispose();

    private static List<Dictionary<string, object?>> People(int count) =>
        [.. Enumerable.Range(0, count).Select(i => new Dictionary<string, object?> { ["id"] = $"{i}", ["name"] = $"Person {i}" })];
}
