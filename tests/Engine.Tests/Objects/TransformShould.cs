/*
 * Tests the places, angles and scales of transforms, alone and below parents. Angles are in
 * degrees about X, Y and Z, and the direction ahead is Z. Values that were set directly are
 * compared exactly, because they must come back without rounding, while calculated ones go through
 * AssertNear. None of the tests runs a frame, so a change to a parent has to show in its children
 * at once.
 */
namespace Kestrane.Engine.Tests;

public class TransformShould : HeadlessTest
{
    [Fact]
    public void ReturnPlacesToTheLastBit()
    {
        Transform parent = Scene.Add<Transform>();
        parent.Position = new Vector3(0.1f, 12.3f, -7.7f);
        parent.Angles = new Vector3(10f, 33.3f, 5f);
        parent.LocalScale = new Vector3(1.7f);
        // The fixed seed gives the same 200 cases in each run.
        Random random = new(1);
        for (int i = 0; i < 200; i++)
        {
            Transform child = parent.Add<Transform>();
            Vector3 place = new(random.NextSingle() * 100f, random.NextSingle(), random.NextSingle() * -3f);
            Vector3 angles = new(random.NextSingle() * 720f, random.NextSingle() * -90f, random.NextSingle());
            child.Position = place;
            child.Angles = angles;
            child.LocalScale = new Vector3(3.3f);

            // The parent is turned, scaled and moved, so a place calculated back from local values
            // would differ in its last bits. The comparison has no tolerance, and angles of up to
            // 720 degrees must come back without being wrapped.
            Assert.Equal(place, child.Position);
            Assert.Equal(place, child.WorldMatrix.Translation);
            Assert.Equal(angles, child.Angles);

            child.LocalAngles = angles;
            Assert.Equal(angles, child.LocalAngles);
        }
    }

    [Theory]
    [InlineData(0f, 0f, 0f, 0f, 0f, 1f)]
    [InlineData(0f, 90f, 0f, 1f, 0f, 0f)]
    [InlineData(90f, 0f, 0f, 0f, -1f, 0f)]
    [InlineData(90f, 90f, 0f, 0f, -1f, 0f)]
    [InlineData(-30f, 180f, 77f, 0f, 0.5f, -0.8660254f)]
    public void FaceInTheDirectionOfItsAngles(float x, float y, float z, float aheadX, float aheadY, float aheadZ)
    {
        Transform transform = Scene.Add<Transform>();
        // The direction ahead is (sin y · cos x, -sin x, cos y · cos x). For -30 and 180 degrees
        // this gives (0, 0.5, -0.866). The 77 degrees about Z change nothing, because that turn
        // comes first and Z is its own axis.
        transform.Angles = new Vector3(x, y, z);
        AssertNear(new Vector3(aheadX, aheadY, aheadZ), transform.ToWorld(Vector3.UnitZ));
    }

    [Fact]
    public void TurnAboutZThenXThenY()
    {
        Transform transform = Scene.Add<Transform>();
        // One more turn is added at a time, and the X axis is followed: Z takes it to Y, then X
        // takes that to Z, and then Y takes that to X. Another order would end on another axis.
        transform.Angles = new Vector3(0f, 0f, 90f);
        AssertNear(Vector3.UnitY, transform.ToWorld(Vector3.UnitX));

        transform.Angles = new Vector3(90f, 0f, 90f);
        AssertNear(Vector3.UnitZ, transform.ToWorld(Vector3.UnitX));

        transform.Angles = new Vector3(90f, 90f, 90f);
        AssertNear(Vector3.UnitX, transform.ToWorld(Vector3.UnitX));
    }

    [Theory]
    [InlineData(20f, 130f, -40f)]
    [InlineData(-89f, -179f, 179f)]
    [InlineData(90f, 25f, 0f)]
    [InlineData(-90f, -70f, 0f)]
    public void CalculateItsAnglesFromItsRotation(float x, float y, float z)
    {
        Transform transform = Scene.Add<Transform>();
        Transform other = Scene.Add<Transform>();
        // At 90 degrees up or down, turns about Y and Z have the same axis, so a rotation fits
        // many pairs of angles. Those cases have 0 about Z, which means that the whole turn must
        // be put into Y.
        transform.Angles = new Vector3(x, y, z);
        other.Rotation = transform.Rotation;

        Assert.True((other.Angles - transform.Angles).Length() < 0.1f, $"The angles should be {transform.Angles}, but are {other.Angles}.");
    }

    [Fact]
    public void MoveWithItsParents()
    {
        Transform top = Scene.Add<Transform>();
        Transform middle = top.Add<Transform>();
        Transform low = middle.Add<Transform>();
        middle.LocalPosition = new Vector3(1f, 0f, 0f);
        // The local place is (0, 0, 2), since the middle one is at X 1. The turn by 90 degrees
        // takes X to -Z and Z to X, which gives (2, 0, -1).
        low.Position = new Vector3(1f, 0f, 2f);

        top.Angles = new Vector3(0f, 90f, 0f);
        AssertNear(new Vector3(2f, 0f, -1f), low.Position);
        AssertNear(new Vector3(0f, 90f, 0f), low.Angles);

        // The distance of 2 from the middle one doubles to 4 along X, while the middle one itself
        // stays at Z -1. Moving the top then adds the height of 5.
        middle.LocalScale = new Vector3(2f);
        top.Position = new Vector3(0f, 5f, 0f);
        AssertNear(new Vector3(4f, 5f, -1f), low.Position);
        AssertNear(new Vector3(2f), low.WorldScale);
        AssertNear(new Vector3(0f, 0f, 1f), low.ToLocal(low.ToWorld(Vector3.UnitZ)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void KeepItsPlaceInTheWorldOrBelowItsParentWhenItGetsAnother(bool keepsWorldPose)
    {
        Transform parent = Scene.Add<Transform>();
        parent.Position = new Vector3(5f, 6f, 7f);
        parent.Angles = new Vector3(0f, 90f, 0f);
        parent.LocalScale = new Vector3(2f);
        Transform child = Scene.Add<Transform>();
        child.Position = new Vector3(1f, 2f, 3f);
        child.Angles = new Vector3(0f, 30f, 0f);

        // To keep the pose in the world, the local scale has to become a half below a parent of
        // scale 2. Otherwise the local values stay as they were and the pose in the world changes.
        child.SetParent(parent, keepsWorldPose);

        Assert.Equal([child], parent.Children);
        Assert.Equal(new Vector3(1f, 2f, 3f), keepsWorldPose ? child.Position : child.LocalPosition);
        AssertNear(new Vector3(0f, 30f, 0f), keepsWorldPose ? child.Angles : child.LocalAngles);
        AssertNear(Vector3.One, keepsWorldPose ? child.WorldScale : child.LocalScale);
    }

    [Fact]
    public void KeepItsPlaceBelowAParentOfScaleZero()
    {
        Transform parent = Scene.Add<Transform>();
        // A scale of zero can't be undone by division. The place must still come back as it was
        // set, and leaving the parent must not produce an infinite or undefined scale.
        parent.LocalScale = Vector3.Zero;
        Transform child = parent.Add<Transform>();
        child.Position = new Vector3(1f, 2f, 3f);
        child.SetParent(null);

        Assert.Equal(new Vector3(1f, 2f, 3f), child.Position);
        Assert.True(float.IsFinite(child.LocalScale.Length()));
    }

    [Fact]
    public void NeverGoBelowItself()
    {
        Transform parent = Scene.Add<Transform>();
        Transform child = parent.Add<Transform>();
        Assert.Throws<InvalidOperationException>(() => parent.SetParent(child));
        // The refused call must leave the tree as it was.
        Assert.Null(parent.Parent);
    }

    [Fact]
    public void TakeThePlaceAmongItsSiblingsThatItIsGiven()
    {
        Transform parent = Scene.Add<Transform>();
        Transform a = parent.Add<Transform>();
        Transform b = parent.Add<Transform>();
        Transform c = parent.Add<Transform>();

        // An index beyond the end means the last place, here 2.
        a.SiblingIndex = 99;
        Assert.Equal([b, c, a], parent.Children);
        Assert.Equal(2, a.SiblingIndex);

        c.SiblingIndex = 0;
        Assert.Equal([c, b, a], parent.Children);
    }

    [Fact]
    public void LookAtATarget()
    {
        Transform transform = Scene.Add<Transform>();
        transform.Position = new Vector3(1f, 1f, 1f);
        transform.LookAt(new Vector3(1f, 3f, -1f));
        // The way to the target is (0, 2, -2), which is compared at length 1. Subtracting the
        // position turns the point ahead into a direction.
        AssertNear(Vector3.Normalize(new Vector3(0f, 1f, -1f)), transform.ToWorld(Vector3.UnitZ) - transform.Position);
    }

    /// <summary>
    /// Limits the length of the difference, so deviations on the three axes count together.
    /// </summary>
    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length() < 1e-3f, $"Expected {expected}, was {actual}.");
}
