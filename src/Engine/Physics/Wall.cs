using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Kestrane.Engine;

/// <summary>A collider without a body, in the simulation.</summary>
internal sealed class Wall(RigidBody rigid)
{
    private Matrix4x4 place;
    private Vector3 size;

    public RigidBody Rigid { get; } = rigid;

    public void Put(Collider collider)
    {
        if (place == collider.Transform.WorldMatrix && size == collider.Size)
            return;

        place = collider.Transform.WorldMatrix;
        size = collider.Size;
        Rigid.ClearShapes();
        Rigid.AddShape(new BoxShape(SimulatedBody.SizeOf(collider)));
        Rigid.Position = collider.Transform.Position;
        Rigid.Orientation = collider.Transform.Rotation;
    }
}
