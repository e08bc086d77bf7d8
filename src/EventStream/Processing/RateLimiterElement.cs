using Jorn.Threading;

namespace Jorn.Events.Processing;

/// <summary>Counts the events of one name in the last seconds with any events.</summary>
internal sealed class RateLimiterElement(string eventKey, double rateLimit, int timeSlotsCount, TimeSpan shortCircuitWaitTime,
    Action<string, double> openShortCircuitCallback, Action<string, double, TimeSpan> closeShortCircuitCallback)
{
    private readonly Lock access = new();
    private readonly int[] timeSlots = new int[timeSlotsCount];
    private double rateLimit = rateLimit;
    private int currentTimeSlot, cumulativeCount;
    private DateTime lastShiftSlotTime = PlatformTime.UtcNow, shortCircuitStartTime;
    private bool shortCircuited;

    public void UpdateRateLimit(double rateLimit)
    {
        lock (access)
            this.rateLimit = rateLimit;
    }

    /// <summary>Counts the event, and returns whether it may be sent. Dropped events count too.</summary>
    public bool CanProcess()
    {
        lock (access)
        {
            DateTime now = PlatformTime.UtcNow;
            UpdateTimeSlots(now);
            UpdateShortCircuitState(now);
            return !shortCircuited;
        }
    }

    private void UpdateTimeSlots(DateTime now)
    {
        // The difference is taken as a positive number, so that a clock that was set back doesn't stop events until it has caught up.
        double shifts = Math.Ceiling(Math.Min((now - lastShiftSlotTime).Duration().TotalSeconds - 1, timeSlotsCount));
        for (int i = 0; i < shifts; i++)
        {
            currentTimeSlot = (currentTimeSlot + 1) % timeSlotsCount;
            cumulativeCount -= timeSlots[currentTimeSlot];
            timeSlots[currentTimeSlot] = 0;
            lastShiftSlotTime = now;
        }
        timeSlots[currentTimeSlot]++;
        cumulativeCount++;
    }

    private void UpdateShortCircuitState(DateTime now)
    {
        double average = cumulativeCount / (double)timeSlotsCount;
        TimeSpan duration = (now - shortCircuitStartTime).Duration();
        if (!shortCircuited && average > rateLimit)
        {
            shortCircuited = true;
            shortCircuitStartTime = now;
            openShortCircuitCallback(eventKey, average);
        }
        else if (shortCircuited && average <= rateLimit && duration >= shortCircuitWaitTime)
        {
            shortCircuited = false;
            closeShortCircuitCallback(eventKey, average, duration);
        }
    }
}
