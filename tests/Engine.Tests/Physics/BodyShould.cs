/*
 * Tests a body in the physics simulation: falling, being reset, blasts and pushes. The constructor
 * builds the same setting for each test case, with a small cube below a parent, three units above
 * a flat ground. Most tests run the game for some time and compare places with a tolerance, but a
 * kinematic body must stay exactly where it is.
 */
namespace Kestrane.Engine.Tests;

public class BodyShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(BodyShould).Assembly);
    private readonly Transform parent;
    private readonly Body body;

    public BodyShould()
    {
        parent = game.Host.Scenes.Active.Add<Transform>("parent");
        Collider ground = game.Host.Scenes.Active.Add<Collider>("ground");
        // The ground is centred at 0, so its top is at 0.5. The cube has an edge of 0.5 and
        // therefore rests with its centre at 0.75.
        ground.Size = new Vector3(20f, 1f, 20f);
        Collider form = parent.Add<Collider>("piece");
        form.Size = new Vector3(0.5f);
        form.Transform.Position = new Vector3(0f, 3f, 0f);
        body = form.With<Body>();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void FallOnTheGroundAndStayThereWhenItsParentGoes()
    {
        game.Run(0.5f);
        // Free fall for half a second covers 9.81 · 0.25 / 2, about 1.23, so the body is near
        // 1.77.
        Assert.Equal(3f - 9.81f * 0.25f / 2f, body.Transform.Position.Y, 0.1f);

        game.Run(2f);
        Assert.Equal(0.75f, body.Transform.Position.Y, 0.02f);

        // Only the parent moves. The simulated body must keep its place in the world instead of
        // being carried along.
        parent.Position = new Vector3(4f, 4f, 4f);
        game.Run(0.5f);
        float distance = Vector3.Distance(new Vector3(0f, 0.75f, 0f), body.Transform.Position);
        Assert.True(distance < 0.05f, $"{body.Transform.Position}");
    }

    /// <summary>The game reuses a bridge this way after it has fallen into the sea.</summary>
    [Fact]
    public void GoBackToItsPlaceAndFallAgain()
    {
        body.IsKinematic = true;
        Vector3 place = body.Transform.LocalPosition;
        game.Run(1f);
        Assert.Equal(place, body.Transform.LocalPosition);

        for (int i = 0; i < 2; i++)
        {
            body.IsKinematic = false;
            game.Run(0.5f);
            // A fall from rest ends near 1.77. Speed left over from the first round would bring
            // the body down to the ground in the second, at 0.75 and out of the range.
            Assert.InRange(body.Transform.Position.Y, 1f, 2.5f);

            body.Hide();
            body.IsKinematic = true;
            body.Transform.LocalPosition = place;
            body.Show();
            game.Run(0.5f);
            Assert.Equal(place, body.Transform.LocalPosition);
        }
    }

    [Fact]
    public void FlyFromABlast()
    {
        body.Transform.Position = new Vector3(0f, 0.75f, 0f);
        game.RunFrame();
        // The blast comes from below and from the side of negative X, so the body must fly up and
        // towards positive X.
        body.Blast(170f, new Vector3(-1f, -1f, 0f), 30f);
        game.Run(0.3f);
        Assert.True(body.Transform.Position is { X: > 0.3f, Y: > 1f }, $"{body.Transform.Position}");

        Vector3 place = body.Transform.Position;
        body.IsKinematic = true;
        // A kinematic body must ignore the blast, and not even gather speed from it.
        body.Blast(170f, Vector3.Zero, 30f);
        game.Run(0.3f);
        Assert.Equal(place, body.Transform.Position);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void BePushedAlikeAtAnyFrameRate(int framesPerSecond)
    {
        // The height keeps the body clear of the ground during the whole second.
        body.Transform.Position = new Vector3(0f, 100f, 0f);
        body.Push(new Vector3(100f, 0f, 0f), body.Transform.Position);
        // Steps the physics directly, with as many steps as add up to one second. Both rates must
        // carry the body about 2 units, so the push must not depend on the length of a step.
        for (int i = 0; i < framesPerSecond; i++)
            game.Host.Physics.Step(1f / framesPerSecond);

        Assert.Equal(2f, body.Transform.Position.X, 0.25f);
    }
}
