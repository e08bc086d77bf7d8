using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class WorldShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Dice).Assembly);
    private readonly Transform root;

    public WorldShould() => root = game.Host.Scenes.Active.Add<Transform>("Root");

    [Theory]
    [InlineData(1, 6)]
    [InlineData(2, 5)]
    [InlineData(4, 3)]
    [InlineData(5, 5)]
    public void ShowTheGivenNumbersOnBothDice(int first, int second)
    {
        Dice dice = root.Add<Dice>();
        for (int i = 0; i < 3; i++)
        {
            Task thrown = dice.Throw(first, second);
            game.Run(2f);
            Assert.True(thrown.IsCompletedSuccessfully);
            Assert.Equal([first, second], dice.SceneObject.GetAllBelow<MeshView>()
                .Where(view => view.Transform.Parent == dice.Transform).Select(CountPipsOnTop));
        }
    }

    [Fact]
    public void KeepTheSizeOfAViewAfterManyHops()
    {
        MeshView pawn = root.Mesh(DieForm.Mesh);
        pawn.SetScale(0.5f);
        for (int i = 1; i <= 4; i++)
        {
            pawn.FlyTo(new Vector3(i, 0f, 0f), 0.5f, 0.25f).Forget("Hopping");
            game.Run(0.3f);
        }

        game.Run(0.3f);
        Assert.Equal(4f, pawn.Transform.Position.X, 0.001f);
        Assert.Equal(new Vector3(0.5f), pawn.Transform.LocalScale);
    }

    [Fact]
    public void GoOnAfterTwoOverlappingPauses()
    {
        game.Host.Clock.HoldStill(0.1f).Forget("Holding still");
        game.Run(0.05f);
        game.Host.Clock.HoldStill(0.1f).Forget("Holding still");
        Assert.Equal(0f, game.Host.Clock.Scale);
        game.Run(0.2f);
        Assert.Equal(1f, game.Host.Clock.Scale);
    }

    [Fact]
    public void RestWhileAPageCoversIt()
    {
        Rect screen = game.Host.Scenes.Active.AddCanvas("Screen");
        root.Stage(Stages.Events, Skies.Day, pitch: 57f, fieldOfView: 27f, new(-4f, 0f, 0f), new(4f, 0f, 0f)).Behind(screen);
        float turned = 0f;
        root.Add<Animator>().State("Turn", 1f).Loop().Track(t => turned = t, Curve.Linear);
        game.Run(0.2f);
        Assert.True(turned > 0f);

        Rect page = screen.Area().Fill(Panels.BEYOND);
        page.With<Curtain>();
        game.Run(0.1f);
        float before = turned;
        game.Run(0.3f);
        Assert.Equal(before, turned);

        page.Hide();
        game.Run(0.1f);
        Assert.NotEqual(before, turned);
    }

    [Fact]
    public void HideSignsTogetherWithTheObjectsBelowThem()
    {
        root.Stage(Stages.Events, Skies.Day, pitch: 57f, fieldOfView: 27f, new(-4f, 0f, 0f), new(4f, 0f, 0f));
        Transform tile = root.Add<Transform>("Tile");
        Sign sign = tile.Sign("strawberry", 10);
        game.Run(0.1f);
        Assert.Equal(tile.WindowPoint.X, sign.Transform.WindowPoint.X, 1f);

        Image picture = sign.SceneObject.GetAllBelow<Image>().Single();
        tile.Hide();
        game.Run(0.1f);
        Assert.False(picture.SceneObject.IsActiveInScene);

        sign.Hide();
        tile.Show();
        game.Run(0.1f);
        Assert.False(picture.SceneObject.IsActiveInScene);

        tile.SceneObject.Destroy();
        game.Run(0.1f);
        Assert.False(sign.Exists());
    }

    /// <summary>The signs' numbers would mix with those of a bar at the screen's upper edge.</summary>
    [Fact]
    public void HideSignsBehindViewsOnTop()
    {
        StageView stage = root.Stage(Stages.Events, Skies.Day, pitch: 57f, fieldOfView: 27f, new(-4f, 0f, 0f), new(4f, 0f, 0f));
        Sign near = root.Add<Transform>("Near").Standing(0f, 0f, -3f).Sign("strawberry", 10),
            far = root.Add<Transform>("Far").Standing(0f, 0f, 4f).Sign("strawberry", 10);
        stage.ceiling = game.Host.Scenes.Active.AddCanvas("Screen").Area().Sized(0f, 0f).At(Spot.Middle, y: 60f);
        game.Run(0.1f);
        Assert.Equal((1f, 0f), (ScaleOf(near), ScaleOf(far)));

        stage.ceiling.At(Spot.Top);
        game.Run(0.1f);
        Assert.Equal(1f, ScaleOf(far));

        static float ScaleOf(Sign sign) => sign.SceneObject.GetAllBelow<Image>().Single().Transform.WorldScale.Y / sign.Transform.WorldScale.Y;
    }

    [Fact]
    public void ShowSpeechBubblesOnlyOfVisibleFigures()
    {
        root.Stage(Stages.Events, Skies.Day, pitch: 57f, fieldOfView: 27f, new(-4f, 0f, 0f), new(4f, 0f, 0f));
        Transform figure = root.Add<Transform>("Figure");
        figure.SetScale(0f);
        figure.Hide();
        figure.Says("Still hidden");
        figure.Show();
        game.Run(0.1f);
        Assert.Equal(1f, FindAlpha());

        // The world of an event lies in front of the figures' own world.
        Camera another = game.Host.Scenes.Active.Add<Camera>("Another world");
        game.Run(0.1f);
        Assert.Equal(0f, FindAlpha());
        another.SceneObject.Destroy();

        figure.SceneObject.Destroy();
        game.Run(0.1f);
        figure.Says("Too late").End();
        Assert.Empty(Bubbles());

        float FindAlpha() => Assert.Single(Bubbles()).SceneObject.GetAbove<CanvasGroup>()!.Alpha;
        IEnumerable<Label> Bubbles() => game.Host.Scenes.FindAll<Label>().Where(label => label.SceneObject.IsActiveInScene);
    }

    [Fact]
    public void KeepTheSizeOfAViewAfterBeats()
    {
        Transform thing = root.Add<Transform>().Breathes();
        thing.SetScale(2f);
        for (int i = 0; i < 3; i++)
        {
            thing.Beat();
            game.Run(0.1f);
            Assert.InRange(thing.LocalScale.X, 1.9f, 2.6f);
        }

        game.Run(0.5f);
        Assert.Equal(2f, thing.LocalScale.X, 0.08f);
    }

    public void Dispose() => game.Dispose();

    private static int CountPipsOnTop(MeshView die) =>
        DieForm.Pips.Count(pip => Vector3.Transform(pip.Place, die.Transform.LocalRotation).Y > DieForm.SIZE * 0.45f);
}
