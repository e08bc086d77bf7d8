namespace Kestrane.Ombrix;

/// <summary>The canvas over the board on which raids are played. Clouds cover the changes between both.</summary>
public sealed class MiniGamesCanvas : Component
{
    private const float SECONDS = 0.35f;

    [SceneData] internal Action<float> close = null!;
    [SceneData] internal Rect place = null!;
    [SceneData] internal SoundSource wind = null!;

    /// <summary>The controls over the board, which are hidden during a raid.</summary>
    [SceneData] internal CanvasGroup others = null!;

    /// <summary>How far the clouds are closed, from 0 to 1.</summary>
    private float closed;

    /// <summary>Closes the clouds. Completes when they hide everything.</summary>
    public async Task Cover()
    {
        this.Show();
        if (closed == 1f)
            return;

        wind.Play();
        await Move(to: 1f);
    }

    /// <summary>Adds a raid's screen behind the clouds.</summary>
    /// <param name="name">The asset of the screen's layout.</param>
    public async Task<MiniGame> Put(string name, Popups popUps)
    {
        ILayout<MiniGame> layout = await Host.Assets.Load<ILayout<MiniGame>>(name)
            ?? throw new InvalidOperationException($"There is no screen called {name}.");
        MiniGame screen = place.Add(layout);
        screen.popUps = popUps;
        (others.Alpha, others.IsInteractable) = (0f, false);
        return screen;
    }

    /// <summary>Removes the raid's screen, so that the board is behind the clouds again.</summary>
    public void Clear()
    {
        foreach (MiniGame screen in place.SceneObject.GetAllBelow<MiniGame>())
            screen.SceneObject.Destroy();
        (others.Alpha, others.IsInteractable) = (1f, true);
    }

    /// <summary>Opens the clouds. Completes when they are gone.</summary>
    public async Task Uncover()
    {
        await Move(to: 0f);
        if (others.Alpha == 1f)
            this.Hide();
    }

    private async Task Move(float to)
    {
        float from = closed;
        await this.Animate(SECONDS, t => close(closed = float.Lerp(from, to, t)), Curve.Smooth);
        closed = to;
    }
}
