/*
 * Checks how virtual cameras place and turn a real camera, in a headless game of its own for each
 * test case. The constructor adds one camera to the active scene, and the tests add virtual
 * cameras with targets through Frame. Nothing is checked until frames have run, because the camera
 * takes its place during a frame. Several tests keep the virtual cameras in variables, to change
 * their priority, their targets or their visibility between frames.
 */
namespace Kestrane.Engine.Tests;

public class VirtualCameraShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(VirtualCameraShould).Assembly);
    private readonly Camera camera;

    public VirtualCameraShould() => camera = game.Host.Scenes.Active.Add<Camera>("camera");

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(35f, -45f)]
    [InlineData(0f, 0f)]
    [InlineData(80f, 170f)]
    public void FrameAllTargetsAsCloselyAsPossible(float pitch, float yaw)
    {
        Vector3[] places = [new(0f, 0f, 0f), new(4.5f, 0f, 0f), new(4.5f, 2f, 3f)];
        // Without a margin the targets must touch the edges of the picture, so the extent below
        // can be compared with exactly 1.
        Frame(1, new Vector3(pitch, yaw, 0f), places).Margin = 0f;
        game.RunFrame();

        // Dividing by the window size gives shares of the picture, from 0 to 1 on both axes,
        // whatever the size of the headless window.
        Vector2 size = game.Host.App.WindowSize;
        Vector2[] seen = [.. places.Select(place => camera.ToWindow(place) / size)];
        Assert.All(seen, point =>
            Assert.True(point is { X: > -0.001f and < 1.001f, Y: > -0.001f and < 1.001f }, $"A target is outside the picture, at {point}."));
        // Only the larger extent has to fill the picture. A camera that stands too far away passes
        // the check above, but fails here.
        float width = seen.Max(point => point.X) - seen.Min(point => point.X);
        float height = seen.Max(point => point.Y) - seen.Min(point => point.Y);
        Assert.Equal(1f, Math.Max(width, height), 0.001f);
    }

    /// <summary>In a wide window, a smaller distance would make the targets fill the whole height.</summary>
    [Fact]
    public void KeepItsDistanceInWideWindows()
    {
        // The targets lie side by side, so the narrow window of 900 by 1200 is limited by its
        // width. At 2800 by 1200 there would be room to come closer, yet the position must stay
        // exactly equal.
        Frame(1, default, new Vector3(-1f, 0f, 0f), new Vector3(1f, 0f, 0f));
        game.Host.App.WindowSize = new Vector2(900f, 1200f);
        game.RunFrame();
        Vector3 place = camera.Transform.Position;

        game.Host.App.WindowSize = new Vector2(2800f, 1200f);
        game.RunFrame();
        Assert.Equal(place, camera.Transform.Position);
    }

    /// <summary>A second world with a camera of its own doesn't disturb the first, whichever of the two is seen.</summary>
    [Fact]
    public void LeadTheCameraThatItNames()
    {
        Camera other = game.Host.Scenes.Active.Add<Camera>("other");
        Frame(1, default, Vector3.Zero);
        Frame(2, default, new Vector3(10f, 0f, 0f)).Camera = other;

        game.RunFrame();
        Assert.Equal((0f, 10f), (camera.Transform.Position.X, other.Transform.Position.X));

        // With the first camera switched off, its virtual camera, which aims at X 0, must not take
        // over the other one.
        camera.IsEnabled = false;
        game.RunFrame();
        Assert.Equal(10f, other.Transform.Position.X);
    }

    [Fact]
    public void GlideToTheCameraWithTheHighestPriority()
    {
        VirtualCamera first = Frame(2, default, Vector3.Zero), second = Frame(1, default, new Vector3(10f, 0f, 0f));
        second.BlendSeconds = 1f;
        game.RunFrame();
        Assert.Equal(0f, camera.Transform.Position.X, 0.001f);

        (first.Priority, second.Priority) = (1, 2);
        // Half of the blend of one second is over, so the camera is halfway between X 0 and X 10.
        game.Run(0.5f);
        Assert.Equal(5f, camera.Transform.Position.X, 0.001f);

        // On its way, the camera follows a target that moves.
        second.Targets[0].Position = new Vector3(20f, 0f, 0f);
        // The blend ends here. It must arrive at 20, where the target is now, and not at 10, where
        // it was when the blend began.
        game.Run(0.5f);
        Assert.Equal(20f, camera.Transform.Position.X, 0.001f);

        // Hiding the virtual camera takes it out of the choice although its priority is higher, so
        // the first one leads again.
        second.Hide();
        game.Run(2f);
        Assert.Equal(0f, camera.Transform.Position.X, 0.001f);
    }

    /// <summary>
    /// Adds a virtual camera with one new target for each place. Tests that need more, such as a
    /// margin or a certain camera, set it on the result before they run a frame.
    /// </summary>
    private VirtualCamera Frame(int priority, Vector3 angles, params Vector3[] places)
    {
        VirtualCamera wish = game.Host.Scenes.Active.Add<VirtualCamera>();
        wish.Priority = priority;
        wish.Transform.Angles = angles;
        foreach (Vector3 place in places)
        {
            Transform target = game.Host.Scenes.Active.Add<Transform>();
            target.Position = place;
            wish.Targets.Add(target);
        }

        return wish;
    }
}
