namespace Kestrane.Ombrix;

/// <summary>The wheel. Its slices show the steps for the current bet. It turns from the press on, and stops at the server's result.</summary>
public sealed class RouletteWheel : Component
{
    /// <summary>The size and place of the numbers on a wheel with six slices. With more slices they are smaller.</summary>
    private const float NUMBER = 118f, NUMBER_PLACE = 290f, OUTLINE = 8f;
    private const int USUAL_SLICES = 6;

    /// <summary>Seconds of a turn, and the share of turns that are slow.</summary>
    private const float REGULAR_SECONDS = 1.1f, SLOW_SECONDS = 1.8f, SLOW_SHARE = 0.15f;
    private const float COUNT_SECONDS = 0.35f;

    [SceneData] internal Func<int, Wheel> make = null!;

    /// <summary>The picture on the largest slice. The others show only numbers.</summary>
    [SceneData] internal string largest = "";

    private IReadOnlyList<int> sliceResults = [];
    private Wheel? made;
    private Tween? counting;
    private int shownBet;

    internal Wheel wheel => made ??= make(USUAL_SLICES);

    /// <param name="results">The steps of each slice, for a bet of 1.</param>
    public void Render(IReadOnlyList<int> results, int bet)
    {
        if (wheel.Slices.Count != results.Count)
        {
            wheel.SceneObject.Destroy();
            made = make(results.Count);
        }

        sliceResults = results;
        int most = results.Max();
        float size = NUMBER * Math.Min(1f, (float)USUAL_SLICES / results.Count);
        foreach ((WheelSlice slice, int result) in wheel.Slices.Zip(results))
        {
            if (result == most)
                continue;

            slice.number.Style = slice.number.Style with { Size = size, OutlineWidth = OUTLINE };
            slice.number.Sized(size * 1.6f, size * 1.2f).At(Spot.Middle, y: NUMBER_PLACE);
        }

        counting?.Stop();
        ShowResults(shownBet = bet);
    }

    /// <summary>Lets all slices count to their steps for the new bet.</summary>
    public void UpdateResultsOnBetChanged(int bet)
    {
        int before = shownBet;
        if (bet == before)
            return;

        shownBet = bet;
        counting?.Stop();
        counting = this.Animate(COUNT_SECONDS, t => ShowResults(float.Lerp(before, bet, t)));
    }

    /// <summary>Turns the wheel while the server is asked for the result.</summary>
    /// <param name="speed">1 for the normal speed.</param>
    public void StartRaffle(float speed) => wheel.SetOff(speed);

    /// <summary>Called after a turn, to prepare the wheel for the next one.</summary>
    public void Rest() => wheel.Rest();

    /// <summary>Ends when the wheel has stopped at the result.</summary>
    /// <param name="result">A value from <see cref="Render"/>. An unknown one is shown on the first slice.</param>
    /// <param name="speed">1 for the normal speed.</param>
    public Task StopRaffle(int result, float speed)
    {
        int slice = Math.Max(0, sliceResults.ToList().IndexOf(result));
        return wheel.SpinTo(slice, (Luck.NextSingle() < SLOW_SHARE ? SLOW_SECONDS : REGULAR_SECONDS) / speed);
    }

    private void ShowResults(float bet)
    {
        int most = sliceResults.Max();
        foreach ((WheelSlice slice, int result) in wheel.Slices.Zip(sliceResults))
        {
            slice.Render(Host.Assets.GetPicture(largest), (long)MathF.Round(result * bet));
            slice.picture.SceneObject.SetActive(result == most);
        }
    }
}
