using System.Globalization;
using System.Runtime.InteropServices;
using Kestrane.Bench.Economy;
using Kestrane.Stage;

namespace Kestrane.Bench;

/// <summary>Lets many careless players live at the same time, and says what happened to those who failed.</summary>
internal static class CarelessFigures
{
    /// <summary>Returns whether all lives went well.</summary>
    /// <param name="callsFail">Whether the server fails over one procedure after the other.</param>
    public static async Task<bool> Print(int lives, int workers, bool callsFail)
    {
        long start = TimeProvider.System.GetTimestamp();
        int next = -1, lived = 0, failed = 0, presses = 0, ends = 0;

        // Whoever stops the program gets the figures of all lives until then.
        using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using PosixSignalRegistration terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        await SideBySide.Play(Enumerable.Range(0, workers), _ =>
        {
            for (int life; (life = Interlocked.Increment(ref next)) < lives;)
            {
                (int pressed, int ended, SimulationException? failure) = CarelessLife.Play(HeadlessGame.Seed + life, callsFail);
                Interlocked.Add(ref presses, pressed);
                Interlocked.Add(ref ends, ended);
                Interlocked.Increment(ref lived);
                if (failure == null)
                    continue;

                Interlocked.Increment(ref failed);
                Console.WriteLine($"{failure}\n");
            }

            return true;
        });
        double minutes = TimeProvider.System.GetElapsedTime(start).TotalMinutes;
        string what = callsFail ? "failing calls" : "ends";
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{lived} lives with {presses:N0} presses, past {ends:N0} {what}, in {minutes:0.0} minutes, {failed} failed"));
        return failed == 0;

        // The lives that have begun come to their end.
        void Stop(PosixSignalContext signal) => (signal.Cancel, lives) = (true, 0);
    }
}
