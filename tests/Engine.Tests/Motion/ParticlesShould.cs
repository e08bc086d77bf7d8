namespace Kestrane.Engine.Tests;

public class ParticlesShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(ParticlesShould).Assembly);
    private readonly Particles fountain;
    private readonly Particles drops;

    public ParticlesShould()
    {
        fountain = game.Host.Scenes.Active.Add<Particles>("fountain");
        fountain.Burst = 50;
        fountain.Rate = 60f;
        drops = fountain.Add<Particles>("drops");
        drops.Burst = 10;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void AppearAtOnceAndOverTimeUntilTheyAreStopped()
    {
        Assert.Equal(0, fountain.Living.Length + drops.Living.Length);
        fountain.Play();
        Assert.Equal((50, 10), (fountain.Living.Length, drops.Living.Length));

        game.Run(0.5f);
        Assert.InRange(fountain.Living.Length, 79, 81);

        fountain.Stop();
        game.Run(0.25f);
        Assert.InRange(fountain.Living.Length, 1, 80);

        game.Run(2f);
        Assert.Equal(0, fountain.Living.Length + drops.Living.Length);
    }

    [Fact]
    public void FlyWithinTheirSpreadAndFall()
    {
        fountain.Transform.Angles = new Vector3(0f, 0f, -90f);
        fountain.Spread = 20f;
        fountain.Gravity = 0f;
        fountain.Play();
        game.Run(0.2f);
        foreach (Particle each in fountain.Living)
            if (each.Age > 0.1f)
                Assert.True(Vector3.Normalize(each.Position).X > 0.93f, $"The particle at {each.Position} has left the spread.");

        fountain.Gravity = 1000f;
        game.Run(0.2f);
        foreach (Particle each in fountain.Living)
            Assert.True(each.Position.Y < 0.2f);
    }

    [Fact]
    public void FlyOnTheirCanvasFromTheirPlace()
    {
        Rect canvas = game.Host.Scenes.Active.AddCanvas("canvas");
        Particles confetti = canvas.Add<Rect>().At(Spot.TopRight, x: 100f, y: 100f).Add<Particles>();
        confetti.Burst = 5;
        confetti.UseCanvasMeasures();
        confetti.Play();

        Assert.Same(canvas, confetti.Space);
        Assert.Equal(new Vector3(440f, 860f, 0f), confetti.Living[0].Position);

        game.RunFrame();
        foreach (Particle each in confetti.Living)
            Assert.True(each.Position is { Y: > 850f, Z: 0f },
                $"The particle should be on the canvas near its start, but is at {each.Position}.");
    }

    [Fact]
    public void AllocateNothingWhileTheyFly()
    {
        fountain.Play();
        game.Run(1f);
        Assert.Equal(0, Allocation.Of(game.Host.Motions.Step));
    }
}
