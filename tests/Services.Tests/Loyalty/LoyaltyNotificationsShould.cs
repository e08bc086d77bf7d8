/*
 * Runs the notification center on a fake clock, with this class as its API. Each poll takes the
 * next count from a queue, and the test compares the number of polls with the counts that the
 * center announced. A count is announced only when it differs from the last one known, and a
 * failed poll changes nothing.
 */
using Brumedo.Loyalty.Notifications;
using Brumedo.Loyalty.Notifications.Dto;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Services.Tests;

public sealed class LoyaltyNotificationsShould : INotificationsApi
{
    /// <summary>
    /// Null makes a poll fail. The polls give 3, 3, a failure, 5 and 0, of which 3, 5 and 0 are
    /// announced. An empty queue gives 0.
    /// </summary>
    private readonly Queue<int?> counts = new([3, 3, null, 5, 0]);
    private int polls;

    [Fact]
    public async Task BeCountedAgainAndAgain()
    {
        FakeTimeProvider clock = FakeClock.Start();
        using LoyaltyNotificationCenter center = new(this, TimeSpan.FromMinutes(5), "furrow");
        List<int> told = [];
        center.NotificationCountChanged += told.Add;

        center.StartTracking();
        // A second start must not poll again, or polls would be 2 in the first round.
        center.StartTracking();
        for (int i = 1; i <= 5; i++)
        {
            Assert.Equal(i, polls);
            clock.Advance(TimeSpan.FromMinutes(5));
        }
        Assert.Equal([3, 5, 0], told);

        center.StopTracking();
        clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal(6, polls);

        counts.Enqueue(2);
        // Asking directly is the seventh poll and announces its 2 even while tracking is stopped.
        Assert.Equal(2, await center.GetCurrentCountAsync());
        center.StartTracking();
        Assert.Equal(8, polls);
        Assert.Equal([3, 5, 0, 2, 0], told);
    }

    Task<GetNotificationsResponse> INotificationsApi.GetNotificationsAsync(string studioCode, CancellationToken cancellation)
    {
        polls++;
        int? count = counts.TryDequeue(out int? next) ? next : 0;
        return count is null
            ? Task.FromException<GetNotificationsResponse>(new IOException("Not now."))
            : Task.FromResult(new GetNotificationsResponse { notifications = count == 0 ? null : new NotificationDto[count.Value] });
    }

    Task<GetNotificationsCountResponse> INotificationsApi.GetNotificationsCountAsync(string studioCode, CancellationToken cancellation) =>
        throw new NotSupportedException();
}
