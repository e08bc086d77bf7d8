namespace Kestrane.Engine;

/// <summary>Everything that moves by itself: tweens, animators, particles and virtual cameras, in this order.</summary>
internal sealed class Motions(GameHost host)
{
    private readonly List<Tween> tweens = [];
    private readonly List<Animator> animators = [];
    private readonly CameraDirector director = new(host);

    /// <summary>Once a frame, after the late updates, with the times that the clock shows.</summary>
    public void Step()
    {
        StepTweens();
        StepAnimators(host.Clock.GameDelta);

        List<Particles> particles = host.ActiveComponents<Particles>();
        for (int i = 0; i < particles.Count; i++)
            if (!particles[i].SceneObject.HasRest)
                particles[i].Step(host.Clock.GameDelta);

        director.Step(host.Clock.GameDelta);
    }

    public Tween Add(Tween tween, Component owner)
    {
        if (tween.Kind != TweenKind.Other)
            foreach (Tween other in tweens)
                if (other.IsRunning && other.Moves(owner, tween.Kind))
                    other.Stop();

        if (!owner.Exists())
            tween.Stop();
        else if (!tween.TakesTime)
            StepSafely(tween);
        else
            Begin(tween);

        return tween;
    }

    /// <summary>Takes the tween's first pose at once. Otherwise the object would be seen elsewhere for a frame.</summary>
    private void Begin(Tween tween)
    {
        tweens.Add(tween);
        if (tween.Kind == TweenKind.Other)
            StepSafely(tween);
    }

    private void StepTweens()
    {
        // Tweens that begin during these steps are only added; they move on with the next frame.
        int count = tweens.Count;
        for (int i = 0; i < count; i++)
            if (tweens[i].IsRunning)
                StepSafely(tweens[i]);

        tweens.RemoveAll(static tween => !tween.IsRunning);
    }

    private void StepSafely(Tween tween)
    {
        try
        {
            tween.Step();
        }
        catch (Exception error)
        {
            tween.Stop();
            host.Report($"Moving {tween.OwnerName}", error);
        }
    }

    private void StepAnimators(float seconds)
    {
        // An event may hide views and show others, which changes the live list.
        animators.AddRange(host.ActiveComponents<Animator>());
        foreach (Animator animator in animators)
            try
            {
                if (!animator.SceneObject.HasRest)
                    animator.Step(seconds);
            }
            catch (Exception error)
            {
                host.Report($"The motions of {animator.SceneObject.Name}", error);
            }

        animators.Clear();
    }
}
