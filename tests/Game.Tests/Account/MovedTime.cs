namespace Kestrane.Tests.Account;

/// <summary>The server's clock: it goes, and can be put forward.</summary>
public sealed class MovedTime : TimeProvider
{
    private TimeSpan lead;

    public override DateTimeOffset GetUtcNow() => HeadlessGame.Today.GetUtcNow() + lead;

    public void Advance(TimeSpan time) => lead += time;
}
