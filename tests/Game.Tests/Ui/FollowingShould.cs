using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class FollowingShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(ParentConstraintWithScale).Assembly);
    private readonly Scene scene;

    public FollowingShould() => scene = game.Host.Scenes.Active;

    [Theory]
    [InlineData(1f, 1.75f, 7f)]
    [InlineData(0.5f, 1.375f, 4f)]
    [InlineData(0f, 1f, 1f)]
    public void FollowSizeAndPlaceOfTheSourcesByWeight(float weight, float scale, float place)
    {
        Transform near = scene.Add<Transform>("Near"), far = scene.Add<Transform>("Far");
        ParentConstraintWithScale follower = scene.Add<ParentConstraintWithScale>("Follower");
        follower.Transform.Position = Vector3.UnitX;
        (follower.sources, follower.weight) = ([(near, 1f), (far, 3f)], weight);
        game.RunFrame();

        far.LocalScale = new Vector3(2f);
        far.Position = new Vector3(8f, 0f, 0f);
        game.RunFrame();
        Assert.Equal(scale, follower.Transform.LocalScale.Y, 0.001f);
        Assert.Equal(place, follower.Transform.Position.X, 0.001f);
    }

    [Fact]
    public void SwingAroundItsSource()
    {
        Transform mast = scene.Add<Transform>("Mast");
        ParentConstraintWithScale flag = scene.Add<ParentConstraintWithScale>("Flag");
        flag.Transform.Position = new Vector3(0f, 0f, 2f);
        flag.sources = [(mast, 1f)];
        game.RunFrame();

        mast.Angles = new Vector3(0f, 90f, 0f);
        game.RunFrame();
        Assert.Equal(2f, flag.Transform.Position.X, 0.001f);
        Assert.Equal(90f, flag.Transform.Angles.Y, 0.01f);
    }

    [Fact]
    public void StayReadableBelowAMirroredParent()
    {
        Transform parent = scene.Add<Transform>("Parent");
        PreservePositiveScale text = parent.Add<PreservePositiveScale>("Text");
        text.x = true;
        foreach (float side in new[] { -1f, 1f, -1f })
        {
            parent.LocalScale = new Vector3(side, -1f, 1f);
            game.RunFrame();
            game.RunFrame();
            Assert.Equal(new Vector3(1f, -1f, 1f), text.Transform.WorldScale);
        }
    }

    [Theory]
    [InlineData(false, 300f)]
    [InlineData(true, 0f)]
    public void FlyAlongItsWaypoints(bool loop, float end)
    {
        Rect canvas = scene.AddCanvas("Canvas").Area().Sized(100f, 100f);
        Rect[] places = [canvas.Area().Sized(1f, 1f), canvas.Area().Sized(1f, 1f)];
        ParticlePathFollower effect = scene.Add<ParticlePathFollower>("Effect");
        (effect.baseSpeed, effect.loop) = (300f, loop);
        effect.waypoints.AddRange(places);
        places[0].Position = Vector3.Zero;
        places[1].Position = new Vector3(300f, 0f, 0f);

        // The way takes one second, and a round trip takes another second for the way back.
        effect.StartPath();
        game.Run(2.05f);
        Assert.Equal(end, effect.Transform.Position.X, 20f);
        Assert.Equal(loop, effect.IsEnabled);
    }

    [Fact]
    public void MoveASceneStepByStep()
    {
        MoveElements elements = scene.Add<MoveElements>("Elements");
        Transform hill = scene.Add<Transform>("Hill");
        var sky = new Material();
        elements._elements =
        [
            new() { go = hill, offset = new Vector3(-4f, 0f, 0f), duration = 0.5f },
            new() { mat = sky, offset = new Vector3(0.25f, 0f, 0f), duration = 1f },
        ];

        _ = elements.Move();
        game.Run(0.3f);
        Task second = elements.Move();
        game.Run(0.7f);
        Assert.False(second.IsCompleted);
        game.Run(0.5f);
        Assert.True(second.IsCompletedSuccessfully);
        Assert.Equal(-8f, hill.Position.X, 0.001f);
        Assert.Equal(0.5f, sky.TextureOffset.X, 0.001f);
    }

    public void Dispose() => game.Dispose();
}
