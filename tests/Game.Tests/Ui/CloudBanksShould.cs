using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class CloudBanksShould
{
    private const float TINY = 0.5f;

    /// <summary>The window may have grown since the clouds have opened, for instance to the full screen.</summary>
    [Theory]
    [InlineData(540f, 960f)]
    [InlineData(1280f, 720f)]
    [InlineData(2560f, 1080f)]
    public void CoverTheWholeWindowOrNothingOfIt(float width, float height)
    {
        using var game = new HeadlessGame(typeof(PopUp).Assembly);
        Rect screen = game.Host.Scenes.Active.AddCanvas("Sky").Area().Fill();
        Action<float> close = screen.Clouds();
        close(0f);
        game.Host.App.WindowSize = new Vector2(width, height);
        game.RunFrame();
        float left = screen.FromWindow(Vector2.Zero).X, right = screen.FromWindow(new Vector2(width, 0f)).X;
        Assert.DoesNotContain(FindClouds(), cloud => cloud.From < right && cloud.To > left);

        close(1f);
        game.RunFrame();
        float covered = left;
        foreach ((float from, float to) in FindClouds().Where(cloud => cloud.From <= covered + TINY))
            covered = MathF.Max(covered, to);
        Assert.True(covered >= right, $"Only {covered - left} of {right - left} are covered.");

        IEnumerable<(float From, float To)> FindClouds() => screen.SceneObject.GetAllBelow<Image>()
            .Select(cloud => cloud.Rect.Corners.Select(corner => corner.X).ToArray())
            .Select(edges => (edges.Min(), edges.Max())).Order();
    }
}
