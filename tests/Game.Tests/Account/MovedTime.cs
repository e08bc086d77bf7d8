namespace Kestrane.Tests.Account;

/// <summary>The server's clock, which runs with the game's and can be moved ahead.</summary>
public sealed class MovedTime : TimeProvider
{
    private TimeSpan lead;

    public override DateTimeOffset GetUtcNow() => HeadlessGame.Today.GetUtcNow() + lead;

    public void Advance(TimeSpan time) => lead += time;
}
