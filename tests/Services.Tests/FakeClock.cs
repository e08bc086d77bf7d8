using Jorn.Threading;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Services.Tests;

internal static class FakeClock
{
    /// <summary>Starts a fake clock, on which the services of this test run from now on.</summary>
    public static FakeTimeProvider Start()
    {
        FakeTimeProvider clock = new(new DateTimeOffset(2026, 12, 22, 9, 5, 7, 42, TimeSpan.Zero));
        PlatformTime.Provider = clock;
        return clock;
    }

    /// <summary>Lets time pass in steps until the task has ended.</summary>
    public static async Task RunUntil(this FakeTimeProvider clock, Task task)
    {
        while (!task.IsCompleted)
        {
            clock.Advance(TimeSpan.FromMilliseconds(50));
            await Task.Delay(TimeSpan.FromMilliseconds(1), TimeProvider.System);
        }
    }
}
