/*
 * Reads the calling thread's processor time from libc on Linux, and the wall clock elsewhere or if
 * that call fails. Only the difference between two readings on the same thread is meaningful.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Kestrane.Bench;

/// <summary>The processor time of this thread, which doesn't include the work of other programs.</summary>
internal static class ThreadClock
{
    private const int THREAD_CPU_TIME = 3;

    public static double Milliseconds
    {
        get
        {
            if (!OperatingSystem.IsLinux() || ReadClock(THREAD_CPU_TIME, out TimeSpec time) != 0)
                return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;

            // 2 seconds and 500,000,000 nanoseconds give 2500 ms.
            return time.Seconds * 1000.0 + time.Nanoseconds / 1e6;
        }
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out TimeSpec time);

    /// <summary>
    /// libc fills this by position, so the order of the fields must stay.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct TimeSpec
    {
        public long Seconds;
        public long Nanoseconds;
    }
}
