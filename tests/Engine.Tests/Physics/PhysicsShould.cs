namespace Kestrane.Engine.Tests;

public class PhysicsShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(PhysicsShould).Assembly);

    public void Dispose() => game.Dispose();

    /// <summary>A tip right over the edge counts, a tip a tenth of a millimetre beside it doesn't.</summary>
    [Theory]
    [InlineData(0f, 3f, 0f)]
    [InlineData(90f, 4.5f, 0f)]
    [InlineData(-90f, 37.5f, 122f)]
    [InlineData(0f, 180.5f, 96f)]
    public void SeeTheEdgeOfAPillarExactly(float yaw, float x, float z)
    {
        Collider pillar = AddBox(new Vector3(x, 0f, z), new Vector3(1.4f, 0.2f, 1.4f), "pillar");
        pillar.Transform.Angles = new Vector3(0f, yaw, 0f);
        Vector3 down = -Vector3.UnitY;

        for (int side = -1; side <= 1; side += 2)
        {
            RayHit? inside = game.Host.Physics.Cast(new Vector3(x + side * 0.6999f, 1f, z), down, 10f, "pillar");
            Assert.Same(pillar, inside?.Collider);
            Assert.Equal(0.1f, inside!.Value.Point.Y, 0.0001f);
            Assert.Null(game.Host.Physics.Cast(new Vector3(x + side * 0.7001f, 1f, z), down, 10f, "pillar"));
        }
    }

    [Fact]
    public void IgnoreObjectsThatAreHiddenBeforeTheFirstFrame()
    {
        Transform wall = game.Host.Scenes.Active.Add<Transform>();
        wall.Add<Collider>();
        wall.Add<Collider>();
        wall.Hide();
        game.RunFrame();
        Assert.Null(game.Host.Physics.Cast(new Vector3(0f, 0f, -9f), Vector3.UnitZ, 20f));
    }

    [Fact]
    public void HitTheNearestObjectWhereItIsNow()
    {
        Collider near = AddBox(new Vector3(0f, 0f, 5f), Vector3.One, "near");
        Collider far = AddBox(new Vector3(0f, 0f, 9f), Vector3.One, "far");
        AddBox(new Vector3(0f, 0f, 2f), Vector3.One, "near").IsTrigger = true;
        Collider? Hit(float length, params string[] layers)
            => game.Host.Physics.Cast(Vector3.Zero, new Vector3(0f, 0f, 3f), length, layers)?.Collider;

        Assert.Same(near, Hit(100f));
        Assert.Same(far, Hit(100f, "far"));
        Assert.Same(near, Hit(100f, "far", "near"));
        Assert.Null(Hit(4.4f));

        // The ray must find the new place although no frame has passed since the move.
        near.Transform.Position = new Vector3(2f, 0f, 5f);
        Assert.Same(far, Hit(100f));
        far.Hide();
        Assert.Null(Hit(100f));
    }

    [Fact]
    public void RaiseATriggerOnceForEachEntry()
    {
        var entered = new List<string>();
        Collider trigger = AddBox(Vector3.Zero, new Vector3(2f), "");
        trigger.IsTrigger = true;
        trigger.OnEnter.Add(other => entered.Add(other.SceneObject.Name));
        Collider player = AddBox(new Vector3(5f, 0f, 0f), Vector3.One, "player");

        Tween walk = player.Transform.MoveTo(Vector3.Zero, 1f);
        game.Run(2f);
        Assert.Equal(["player"], entered);

        player.Transform.Position = new Vector3(5f, 0f, 0f);
        game.Run(0.1f);
        player.Transform.Position = new Vector3(1.4f, 0f, 0f);
        game.Run(0.1f);
        Assert.Equal(["player", "player"], entered);

        player.Hide();
        game.RunFrame();
        player.Show();
        game.RunFrame();
        Assert.Equal(3, entered.Count);
        Assert.False(walk.IsRunning);
    }

    [Fact]
    public void AllocateNothingWhileNothingFalls()
    {
        for (int i = 0; i < 20; i++)
            AddBox(new Vector3(3f * i, 0f, 0f), Vector3.One, "").IsTrigger = i % 2 == 0;

        Body piece = AddBox(new Vector3(0f, 9f, 0f), Vector3.One, "").With<Body>();
        game.Run(1f);
        piece.IsKinematic = true;
        game.Run(1f);

        Assert.Equal(0, Allocation.Of(() => game.Host.Physics.Step(1f / 60f)));
    }

    private Collider AddBox(Vector3 place, Vector3 size, string layer)
    {
        Collider box = game.Host.Scenes.Active.Add<Collider>(layer);
        box.SceneObject.Layer = layer;
        box.Transform.Position = place;
        box.Size = size;
        return box;
    }
}
