using System.Globalization;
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
        int next = -1, lived = 0, failed = 0, presses = 0, ends = 0, failures = 0;

        // Whoever stops the program gets the figures of all lives until then.
        Console.CancelKeyPress += (_, press) => (press.Cancel, lives) = (true, 0);
        await SideBySide.Play(Enumerable.Range(0, workers), _ =>
        {
            for (int life; (life = Interlocked.Increment(ref next)) < lives;)
            {
                try
                {
                    (int pressed, int ended, int broke) = CarelessLife.Play(HeadlessGame.Seed + life, callsFail);
                    Interlocked.Add(ref presses, pressed);
                    Interlocked.Add(ref ends, ended);
                    Interlocked.Add(ref failures, broke);
                }
                catch (SimulationException failure)
                {
                    Interlocked.Increment(ref failed);
                    Console.WriteLine($"{failure}\n");
                }
                Interlocked.Increment(ref lived);
            }

            return true;
        });
        double minutes = TimeProvider.System.GetElapsedTime(start).TotalMinutes;
        string past = callsFail ? $"{failures:N0} failing calls" : $"{ends:N0} ends";
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{lived} lives with {presses:N0} presses, past {past}, in {minutes:0.0} minutes, {failed} failed"));
        return failed == 0;
    }
}
