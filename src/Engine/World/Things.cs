namespace Kestrane.Engine;

/// <summary>New things, and their places in the world.</summary>
public static class Things
{
    private const float HORIZON = 220f;

    private static readonly Mesh sea = new Mesh()
        .Lathe(48, (HORIZON, 0f, Color.White), (80f, 0f, Color.White), (30f, 0f, Color.White), (10f, 0f, Color.White), (0f, 0f, Color.White));

    private static readonly Mesh dome = new Mesh().Box(new Vector3(HORIZON), 0f, Color.White);

    public static MeshView Mesh(this Component parent, Mesh mesh, Material? material = null)
    {
        // A hidden mesh is never drawn, so its spare room would stay.
        mesh.Trim();
        MeshView view = parent.Add<MeshView>();
        view.Mesh = mesh;
        view.Material = material ?? view.Material;
        return view;
    }

    /// <summary>Water from here to the horizon.</summary>
    public static MeshView Sea(this Component parent) => parent.Mesh(sea, Material.Water());

    public static MeshView Sky(this Component parent) => parent.Mesh(dome, Material.Sky());

    /// <summary>A canvas that stands in the world, 100 units to a metre: signs, numbers over heads, pictures on a reel.</summary>
    /// <param name="isInFront">Nothing that stands nearer hides it.</param>
    public static Rect Canvas(this Component parent, float width, float height, bool facesCamera = false, bool isInFront = false)
    {
        Rect canvas = parent.Add<Rect>("Canvas");
        canvas.Host.Canvases.AddInWorld(canvas, width, height, facesCamera, isInFront);
        return canvas;
    }

    /// <summary>For a burst that is played at the right moment.</summary>
    public static Particles Particles(this Component parent, string picture, int burst)
    {
        Particles particles = parent.Add<Particles>();
        particles.Picture = parent.Host.Assets.GetPicture(picture);
        particles.Burst = burst;
        if (particles.Transform is not Rect)
            return particles;

        // They are no part of the row in which they start.
        particles.UseCanvasMeasures();
        return particles.At(Spot.Middle);
    }

    /// <summary>Puts a thing at a place within its parent.</summary>
    public static T Standing<T>(this T thing, float x, float y, float z, float yaw = 0f) where T : Component
    {
        thing.Transform.LocalPosition = new Vector3(x, y, z);
        if (yaw != 0f)
            thing.Transform.LocalAngles = new Vector3(0f, yaw, 0f);
        return thing;
    }
}
