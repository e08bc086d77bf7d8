namespace Kestrane.Engine;

/// <summary>
/// Holds a body to another one or, without one, to its place: there it was built, and there it returns when it is locked again.
/// </summary>
public sealed class Joint : Component
{
    public Body? To { get; set; }
    public void SetMove(JointMotion x, JointMotion y, JointMotion z) { }
    public void SetTurn(JointMotion x, JointMotion y, JointMotion z, float limit = 0f) { }
}
