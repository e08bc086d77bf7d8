namespace Kestrane.Engine.Tests;

public class CameraShould : HeadlessTest
{
    private readonly Camera camera;

    public CameraShould()
    {
        Host.App.WindowSize = new Vector2(540f, 960f);
        camera = Scene.Add<Camera>();
        camera.Transform.Angles = new Vector3(35f, -45f, 0f);
        camera.Transform.Position = new Vector3(9f, 10f, -9f);
    }

    /// <summary>The board's path leads to the lower and the upper right of the window, which only works with this view.</summary>
    [Fact]
    public void SeeXRunDownToTheRightAndZUpToTheRight()
    {
        Vector2 start = camera.ToWindow(Vector3.Zero);
        Vector2 alongX = camera.ToWindow(Vector3.UnitX) - start, alongZ = camera.ToWindow(Vector3.UnitZ) - start;
        Assert.True(alongX is { X: > 0f, Y: < 0f }, $"The x axis should lead to the lower right, but leads to {alongX}.");
        Assert.True(alongZ is { X: > 0f, Y: > 0f }, $"The z axis should lead to the upper right, but leads to {alongZ}.");
    }

    [Theory]
    [InlineData(0f, 0f, 1f, 1f)]
    [InlineData(0.5f, 0f, 1f, 0.5f)]
    public void FindTheWorldPointUnderThePointer(float left, float bottom, float right, float top)
    {
        (camera.ViewportMin, camera.ViewportMax) = (new(left, bottom), new(right, top));
        Vector3 thing = new(1.5f, 0.5f, -2f);

        (Vector3 origin, Vector3 direction) = camera.RayThrough(camera.ToWindow(thing));

        Vector3 nearest = origin + direction * Vector3.Dot(thing - origin, direction);
        Assert.Equal(0f, Vector3.Distance(thing, nearest), 0.01f);
    }
}
