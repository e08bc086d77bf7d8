namespace Kestrane.Engine.Tests;

/// <summary>A figure on a rope, with a leg.</summary>
public class JointShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(JointShould).Assembly);
    private readonly Transform rope;
    private readonly Joint figure;
    private readonly Joint leg;

    public JointShould()
    {
        rope = game.Host.Scenes.Active.Add<Transform>("rope");
        rope.Position = new Vector3(0f, 5f, 0f);
        figure = AddPart("figure", Vector3.Zero, new Vector3(1f, 1f, 1f));
        leg = AddPart("leg", new Vector3(0f, -1.5f, 0f), new Vector3(0.2f, 0.6f, 0.2f));
        leg.To = figure.SceneObject.Get<Body>();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void HoldItsBodyWhereItWasBuilt()
    {
        game.Run(2f);
        AssertNear(new Vector3(0f, 5f, 0f), figure.Transform.Position, 0.01f);
        AssertNear(new Vector3(0f, 3.5f, 0f), leg.Transform.Position, 0.03f);
    }

    [Fact]
    public void LetItSwingWithinItsLimitAndComeToRest()
    {
        figure.SetTurn(JointMotion.Limited, JointMotion.Locked, JointMotion.Limited, limit: 30f);
        game.RunFrame();
        figure.SceneObject.Get<Body>()!.Push(new Vector3(300f, 0f, 0f), new Vector3(0f, 4f, 0f));
        float widest = 0f;
        for (int i = 0; i < 120; i++)
        {
            game.RunFrame();
            widest = Math.Max(widest, Lean());
        }

        Assert.InRange(widest, 5f, 34f);
        AssertNear(new Vector3(0f, 5f, 0f), figure.Transform.Position, 0.05f);

        game.Run(20f);
        Assert.InRange(Lean(), 0f, 3f);
    }

    /// <summary>A body that is pushed to the side turns about z, and one that is pushed forward turns about x.</summary>
    [Theory]
    [InlineData(JointMotion.Locked, JointMotion.Locked, JointMotion.Free, 30f, 90f, 0f)]
    [InlineData(JointMotion.Limited, JointMotion.Locked, JointMotion.Locked, 0f, 0f, 20f)]
    [InlineData(JointMotion.Limited, JointMotion.Limited, JointMotion.Limited, 5f, 20f, 20f)]
    [InlineData(JointMotion.Locked, JointMotion.Free, JointMotion.Limited, 5f, 20f, 20f)]
    [InlineData(JointMotion.Free, JointMotion.Limited, JointMotion.Free, 30f, 90f, 90f)]
    public void TurnAboutTheAxesThatAreFree(JointMotion x, JointMotion y, JointMotion z, float least, float mostAboutZ, float mostAboutX)
    {
        leg.Hide();
        figure.SetTurn(x, y, z, limit: 20f);
        game.RunFrame();
        figure.SceneObject.Get<Body>()!.Push(new Vector3(500f, 0f, 100f), new Vector3(0f, 4f, 0f));
        float aboutZ = 0f, aboutX = 0f;
        for (int i = 0; i < 60; i++)
        {
            game.RunFrame();
            Vector3 up = Vector3.Transform(Vector3.UnitY, figure.Transform.Rotation);
            aboutZ = Math.Max(aboutZ, float.RadiansToDegrees(MathF.Asin(Math.Min(MathF.Abs(up.X), 1f))));
            aboutX = Math.Max(aboutX, float.RadiansToDegrees(MathF.Asin(Math.Min(MathF.Abs(up.Z), 1f))));
        }

        Assert.InRange(aboutZ, least, mostAboutZ + 3f);
        Assert.InRange(aboutX, 0f, mostAboutX + 3f);
    }

    [Fact]
    public void ReleaseItsBodyAndTakeItBack()
    {
        SetAll(JointMotion.Free);
        figure.SceneObject.Get<Body>()!.Blast(400f, new Vector3(0f, 3f, 1f), 10f);
        game.Run(1f);
        Assert.True(Vector3.Distance(rope.Position, figure.Transform.Position) > 2f, $"{figure.Transform.Position}");

        rope.Position = new Vector3(20f, 5f, 0f);
        SetAll(JointMotion.Locked);
        Assert.Equal(new Vector3(20f, 5f, 0f), figure.Transform.Position);

        game.Run(1f);
        AssertNear(new Vector3(20f, 5f, 0f), figure.Transform.Position, 0.01f);
        AssertNear(new Vector3(20f, 3.5f, 0f), leg.Transform.Position, 0.05f);
        Assert.InRange(Lean(), 0f, 1f);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance)
        => Assert.True(Vector3.Distance(expected, actual) < tolerance, $"{actual} is not at {expected}");

    private void SetAll(JointMotion motion)
    {
        foreach (Joint joint in new[] { figure, leg })
        {
            joint.SetTurn(motion, motion, motion);
            joint.SetMove(motion, motion, motion);
        }
    }

    /// <summary>The body's angle in degrees from upright.</summary>
    private float Lean()
    {
        Vector3 up = Vector3.Transform(Vector3.UnitY, figure.Transform.Rotation);
        return float.RadiansToDegrees(MathF.Acos(Math.Clamp(up.Y, -1f, 1f)));
    }

    private Joint AddPart(string name, Vector3 place, Vector3 size)
    {
        Body body = rope.Add<Body>(name);
        body.Transform.LocalPosition = place;
        Collider form = body.Add<Collider>();
        form.Size = size;
        form.Transform.LocalPosition = new Vector3(0f, -size.Y / 2f, 0f);
        return body.With<Joint>();
    }
}
