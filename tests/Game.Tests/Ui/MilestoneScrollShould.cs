using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

public sealed class MilestoneScrollShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(MilestoneScroll).Assembly);
    private readonly MilestoneScroll track;
    private readonly List<string> completed = [];

    public MilestoneScrollShould()
    {
        track = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new MilestoneScrollLayout("Gold", "star", width: 800f));
    }

    [Theory]
    [InlineData(0, "0/8")]
    [InlineData(50, "1/8")]
    [InlineData(120, "2/8")]
    [InlineData(9999, "8/8")]
    public void StartAtItsScore(int score, string level)
    {
        Render(score);
        Assert.Equal(level, track.levelText.text!.Text);
    }

    [Theory]
    [InlineData(40, 130, "1 2", "2/8")]
    [InlineData(40, 100, "1 2", "2/8")]
    [InlineData(340, 5000, "7 8", "8/8")]
    [InlineData(5000, 6000, "", "8/8")]
    public void FillUpFromMilestoneToMilestone(int from, int to, string expected, string level)
    {
        Render(from);
        Task filling = track.FillUpToScore(to);
        game.RunUntil(() => filling.IsCompleted);
        game.Run(1f);
        Assert.Equal(expected, string.Join(' ', completed));
        Assert.Equal(level, track.levelText.text!.Text);
    }

    [Fact]
    public void MoveLevelByLevelWithoutPoints()
    {
        Render(0, pointsApart: 0);
        for (int i = 0; i < 3; i++)
        {
            Task loading = track.LoadNextLevel();
            game.RunUntil(() => loading.IsCompleted);
        }
        Assert.Equal(["1", "2", "3"], completed);
    }

    /// <summary>Turns follow each other faster than the track moves.</summary>
    [Fact]
    public void ShowPointsThatComeWhileItFills()
    {
        Render(40);
        Task filling = Task.WhenAll(track.FillUpToScore(60), track.FillUpToScore(160));
        game.RunUntil(() => filling.IsCompleted);
        Assert.Equal("1 2 3", string.Join(' ', completed));
        Assert.Equal("3/8", track.levelText.text!.Text);
    }

    [Fact]
    public void StopFillingWhenOtherDataAreShown()
    {
        Render(40);
        Task filling = track.FillUpToScore(160);
        game.Run(0.2f);
        Render(210);
        game.RunUntil(() => filling.IsCompleted);
        Assert.Equal("4/8", track.levelText.text!.Text);
    }

    [Fact]
    public async Task ReturnThePointsBeyondAMilestone()
    {
        Render(40);
        Task<int> filling = track.FillUpToMilestone(35);
        game.RunUntil(() => filling.IsCompleted);
        Assert.Equal(25, await filling);
    }

    /// <summary>The list ends with the last milestone, and cuts off what stands out.</summary>
    [Fact]
    public void ShowAllOfThePointsThatAreMissingToTheLastOne()
    {
        Render(360);
        game.Run(1f);
        Label missing = track.SceneObject.GetAllBelow<Label>().Single(label => label.SceneObject.IsActiveInScene && label.Text == "40 to go");
        Assert.InRange(FindEnd(missing.Rect), 0f, FindEnd(track.infiniteScroll.Rect));

        static float FindEnd(Rect rect) => rect.ToWorld(new Vector3((1f - rect.Pivot.X) * rect.Size.X, 0f, 0f)).X;
    }

    public void Dispose() => game.Dispose();

    private void Render(int score, int pointsApart = 50)
    {
        track.Render(
            [.. Enumerable.Range(0, 8)
                .Select(i => new MilestoneViewModel(i, new Dictionary<string, object?> { ["CN"] = 10L }, (i + 1) * pointsApart))],
            null, score, countCurrentLevel: false);
        game.RunFrame();
        foreach (Milestone marker in game.Host.Scenes.FindAll<Milestone>(includeHidden: true))
            marker.OnComplete.Add(() => completed.Add(marker.level.Text));
    }
}
