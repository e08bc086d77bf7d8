namespace Kestrane.Engine.Tests;

/// <summary>A game without a window for each test, with the layouts and settings of this assembly.</summary>
public abstract class HeadlessTest : IDisposable
{
    protected HeadlessGame Game { get; } = new(typeof(HeadlessTest).Assembly);
    protected GameHost Host => Game.Host;
    protected Scene Scene => Host.Scenes.Active;

    public virtual void Dispose()
    {
        Game.Dispose();
        GC.SuppressFinalize(this);
    }
}
