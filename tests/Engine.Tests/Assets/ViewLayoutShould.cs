/*
 * Checks that Scene.Add builds a view completely from its layout before the view gets steps such
 * as Created, even when layouts are nested, incomplete or failing. The private layouts at the end
 * each set up one such case in Build, and the views record what they saw for the tests to compare.
 */
namespace Kestrane.Engine.Tests;

public class ViewLayoutShould : HeadlessTest
{
    [Fact]
    public void FillEveryFieldBeforeTheFirstStep()
    {
        Sign sign = Scene.Add(new SignLayout("Meadow"));
        Assert.Equal("Meadow lamp", sign.SeenWhenCreated);
        Assert.Equal("sign", sign.SceneObject.Name);
    }

    [Fact]
    public void HoldBackTheStepsUntilTheOutermostLayoutIsDone()
    {
        // The view at index 1 was hidden during Build, so it must get no steps at all.
        Watched view = Scene.Add(new StreetLayout());
        Assert.Equal("created enabled", view.Steps);
        Assert.Equal("", view.SceneObject.GetAllBelow<Watched>()[1].Steps);
    }

    [Fact]
    public void ReportEmptyFieldsUnlessTheyAreOptional()
    {
        Game.ExpectsErrors = true;
        Scene.Add(new EmptySignLayout());
        Game.RunFrame();

        // The layout fills text with an empty string, which counts as filled, and flag is
        // nullable. That leaves lamp as the single error.
        Assert.Contains("Sign.lamp", Assert.Single(Game.Errors));
    }

    [Fact]
    public void LeaveNothingBehindWhenItFails()
    {
        Assert.Throws<InvalidOperationException>(() => Scene.Add(new BrokenLayout()));
        // BrokenLayout adds a child before it throws, so both it and the root must be gone. Hidden
        // ones are searched too, or a leftover could be missed.
        Assert.Null(Host.Scenes.Find<Watched>(includeHidden: true));

        // After a failed layout, the next component must still get its steps.
        Assert.Equal("created enabled", Scene.Add<Watched>().Steps);
    }

    [Fact]
    public void BeFoundByTheBaseClassOfItsView()
    {
        ILayout<Board> layout = Host.Assets.Load<ILayout<Board>>("sign").Result!;
        Assert.IsType<Sign>(Scene.Add(layout));
        Assert.Same(layout, Host.Assets.Load<ILayout<Sign>>("sign").Result);
    }

    private class Board : Component;

    private sealed class Sign : Board
    {
        [SceneData] internal string text = null!;
        [SceneData] internal Transform lamp = null!;
        [SceneData] internal Transform? flag = null;

        public string SeenWhenCreated = "";

        /// <summary>
        /// EmptySignLayout leaves lamp null, hence the null check.
        /// </summary>
        public override void Created() => SeenWhenCreated = $"{text} {lamp?.SceneObject.Name}{flag?.SceneObject.Name}";
    }

    [Asset("sign")]
    private sealed class SignLayout(string text) : WorldLayout<Sign>
    {
        public SignLayout() : this("Nowhere")
        {
        }

        protected override void Build(Transform root, Sign sign)
        {
            sign.text = text;
            sign.lamp = root.Add<Transform>("lamp");
        }
    }

    private sealed class EmptySignLayout : WorldLayout<Sign>
    {
        protected override void Build(Transform root, Sign sign) => sign.text = "";
    }

    private sealed class StreetLayout : WorldLayout<Watched>
    {
        protected override void Build(Transform root, Watched view)
        {
            root.Add(new HouseLayout(view));
            root.Add<Watched>().Hide();
            // The nested HouseLayout is finished by now, yet its end must not start the steps of
            // the outer view.
            Assert.Equal("", view.Steps);
        }
    }

    private sealed class HouseLayout(Watched street) : WorldLayout<Sign>
    {
        protected override void Build(Transform root, Sign sign)
        {
            sign.text = street.Steps;
            sign.lamp = root;
        }
    }

    private sealed class BrokenLayout : WorldLayout<Watched>
    {
        protected override void Build(Transform root, Watched view)
        {
            root.Add<Watched>();
            throw new InvalidOperationException("It was made to fail.");
        }
    }
}
