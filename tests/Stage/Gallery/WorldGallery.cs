using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Shows a stage in the world after its animations have begun.</summary>
internal abstract class WorldGallery(float seconds, params IReadOnlyList<WorldLayout<StageShow>> stages) : CanvasLayout<StageMoment>
{
    protected override void Build(Rect root, StageMoment moment)
    {
        moment.seconds = seconds;
        foreach (WorldLayout<StageShow> stage in stages)
            moment.shows.Add(root.SceneObject.Scene.Add(stage).Behind(moment));
    }
}

internal sealed class StageMoment : Component, ITakesItsTime
{
    [SceneData] internal float seconds;
    [SceneData] internal List<StageShow> shows = [];

    public async Task GetReady()
    {
        await Clock.GameDelay(0.5f);
        foreach (StageShow show in shows)
            await show.play(show);
        await Clock.GameDelay(seconds);
        Clock.Scale = 0f;
        await Clock.NextFrame();
        await Clock.NextFrame();
    }

    public override void Destroyed()
    {
        base.Destroyed();
        Clock.Scale = 1f;
    }
}

internal sealed class StageShow : Component
{
    [SceneData] internal Func<StageShow, Task> play = _ => Task.CompletedTask;

    public async Task<Character> Invite(string animal, Transform place, Vector3 position, Vector3 angles, float size = 1f)
    {
        ILayout<Character> model = (await Host.Assets.Load<ILayout<Character>>($"Characters/{animal}"))!;
        Character guest = place.Add(model).Standing(position.X, position.Y, position.Z);
        guest.SetScale(size);
        guest.Transform.LocalAngles = angles;
        return guest;
    }

    /// <summary>Begins an animation later, so that one picture can show several moments of it.</summary>
    public void At(float seconds, Action begin)
    {
        async Task Begin()
        {
            await Clock.GameDelay(seconds);
            begin();
        }

        Begin().Forget("Showing a moment");
    }
}
