/*
 * Tests how scene events call, forget and restore their listeners. Listeners write into the shared
 * list of heard words, so its order shows who was called and when. The bell and its layout add
 * listeners from different sides, to tell those that belong to the layout from those that code
 * adds later.
 */
namespace Kestrane.Engine.Tests;

public class SceneEventShould : HeadlessTest
{
    private readonly List<string> heard = [];

    [Fact]
    public void CallItsPresentListenersInTheirOrder()
    {
        SceneEvent<int> happening = new();
        // The variable keeps one delegate, so that Remove gets the same one that was added.
        Action second = () => heard.Add("second");
        // The changes made during a call only count from the next one. The first Raise still
        // reaches "second" and not "late". The second Raise calls the "late" of the first round,
        // while the one added during it stays silent.
        happening.Add(number =>
        {
            heard.Add($"first {number}");
            happening.Remove(second);
            happening.Add(() => heard.Add("late"));
        });
        happening.Add(second);

        happening.Raise(1);
        Assert.Equal(["first 1", "second"], heard);

        happening.Raise(2);
        Assert.Equal(["first 1", "second", "first 2", "late"], heard);
    }

    [Fact]
    public void ForgetAListenerAsOftenAsItWasAdded()
    {
        SceneEvent happening = new();
        happening.Add(Hear);
        happening.Add(() => heard.Add("other"));
        happening.Add(Hear);

        // One call takes away both entries. Each mention of Hear makes a new delegate, but
        // delegates with the same target and method are equal.
        happening.Remove(Hear);
        happening.Raise();

        Assert.Equal(["other"], heard);
    }

    [Fact]
    public void GoBackToTheListenersOfTheLayout()
    {
        Bell bell = Scene.Add(new BellLayout(heard));
        bell.OnRing.Add(Hear);
        bell.OnRing.Remove(BellLayout.FailWhenRung);

        // Reset drops Hear, which was added after the layout was built, and keeps the "wired"
        // listener from Build.
        bell.OnRing.Reset();
        bell.OnRing.Raise();

        Assert.Equal(["wired"], heard);
    }

    [Fact]
    public void ReachEveryListenerWhateverAnotherOneThrows()
    {
        Game.ExpectsErrors = true;
        SceneEvent<int> happening = new();
        happening.Add(Fail);
        happening.Add(Hear);
        happening.Raise(1);

        // A plain call of a combined delegate would end at the first exception. Raise has to go on
        // to Hear here too, so both kinds of event add one word and one error.
        Action? codeEvent = Fail;
        codeEvent += Hear;
        codeEvent.Raise();

        Assert.Equal(["heard", "heard"], heard);
        Assert.Equal(2, Game.Errors.Count(error => error.Contains("It was made to fail.", StringComparison.Ordinal)));
    }

    private static void Fail() => throw new InvalidOperationException("It was made to fail.");

    private void Hear() => heard.Add("heard");

    private sealed class Bell : Component
    {
        public readonly SceneEvent OnRing = new();

        public override void Created() => OnRing.Add(() => throw new InvalidOperationException("This listener wasn't removed."));
    }

    private sealed class BellLayout(List<string> heard) : WorldLayout<Bell>
    {
        public static void FailWhenRung() => throw new InvalidOperationException("This listener wasn't removed.");

        protected override void Build(Transform root, Bell bell)
        {
            bell.OnRing.Add(FailWhenRung);
            bell.OnRing.Add(() => heard.Add("wired"));
        }
    }
}
