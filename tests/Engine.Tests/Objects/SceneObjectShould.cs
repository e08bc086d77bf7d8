/*
 * Tests what is left of a scene object after its destruction, and how components are found around
 * it. Destruction has two stages: objects read as gone within the call to Destroy, and the frame
 * after it finishes the work. Some tests therefore check before any frame, others only after one.
 */
namespace Kestrane.Engine.Tests;

public class SceneObjectShould : HeadlessTest
{
    [Fact]
    public void ReadAsNullWithEverythingBelowAsSoonAsItIsDestroyed()
    {
        Transform parent = Scene.Add<Transform>("Parent");
        Watched child = parent.Add<Watched>("Child");

        // No frame follows, so the child must be out of reach at once, even for searches that
        // include hidden objects.
        parent.SceneObject.Destroy();

        Assert.False(child.Exists());
        Assert.False(child.SceneObject.IsActiveInScene);
        Assert.Null(Host.Scenes.FindByName("Child", includeHidden: true));
        Assert.Null(Host.Scenes.Find<Watched>(includeHidden: true));
        Assert.Null(child.SceneObject.Get<Watched>());
        Assert.Null(child.SceneObject.GetAbove<Transform>());
    }

    [Fact]
    public void DoNothingAnyMoreOnceItIsDestroyed()
    {
        Watched gone = Scene.Add<Watched>();
        gone.SceneObject.Destroy();
        Game.RunFrame();
        // After the frame the log is final, and whatever is called from here on must leave it
        // unchanged.
        string steps = gone.Steps;

        // Adding to a destroyed object returns a component instead of failing, but one that
        // doesn't exist and gets no steps.
        Watched late = gone.Add<Watched>();
        gone.Hide();
        gone.Show();
        gone.SceneObject.Destroy();
        Transform living = Scene.Add<Transform>();
        // A destroyed parent isn't accepted: the living object stays alive and at the top level.
        living.SetParent(gone.Transform);
        Game.RunFrame();

        Assert.Equal(steps, gone.Steps);
        Assert.False(late.Exists());
        Assert.Equal("", late.Steps);
        Assert.True(living.Exists());
        Assert.Null(living.Parent);
    }

    [Fact]
    public void KeepNoOtherPartOfItsSceneInMemoryOnceItIsDestroyed()
    {
        (Transform known, WeakReference sibling) = DestroyTwo();
        Game.RunFrame();
        GC.Collect();

        // The test still holds one of the two siblings. If that one kept a path to its parent, the
        // other would be reachable through it and survive the collection.
        Assert.False(sibling.IsAlive);
        Assert.False(known.Exists());
    }

    [Fact]
    public void LetItsChildrenBeDestroyedDuringALoopOverThem()
    {
        Transform parent = Scene.Add<Transform>();
        for (int i = 0; i < 5; i++)
            parent.Add<Transform>();

        // Each step of the loop takes a child out of the collection that is being walked, and
        // still none may be skipped.
        foreach (Transform child in parent.Children)
            child.SceneObject.Destroy();

        Assert.Empty(parent.Children);
    }

    [Fact]
    public void FindComponentsOnItAboveItAndBelowItAlsoHiddenOnes()
    {
        Watched top = Scene.Add<Watched>();
        Transform middle = top.Add<Transform>();
        Watched second = middle.Add<Watched>();
        Watched third = top.Add<Watched>();
        middle.Hide();

        // The search upwards begins at the object itself, so the second component finds itself,
        // while the middle one, having none, finds the top.
        Assert.Same(top, middle.SceneObject.GetAbove<Watched>());
        Assert.Same(second, second.SceneObject.GetAbove<Watched>());
        // The order goes down each branch first: the second lies deeper than the third, but comes
        // before it. Only the search through the scenes leaves out what is hidden.
        Assert.Equal([top, second, third], top.SceneObject.GetAllBelow<Watched>());
        Assert.Equal([top, third], Host.Scenes.FindAll<Watched>());
    }

    /// <summary>The method is separate, because a variable on the test's own stack would keep the objects alive.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private (Transform Known, WeakReference Sibling) DestroyTwo()
    {
        Transform parent = Scene.Add<Transform>();
        Transform known = parent.Add<Transform>(), sibling = parent.Add<Transform>();
        parent.SceneObject.Destroy();
        return (known, new WeakReference(sibling));
    }
}
