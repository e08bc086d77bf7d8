namespace Kestrane.Ombrix;

/// <summary>Shows how far each slice leads with the present bet, turns from the press on, and stops at what the server has drawn.</summary>
public sealed class RouletteWheel : Component
{
    /// <summary>On a wheel of six. Where there are more, each has less room.</summary>
    private const float NUMBER = 118f, NUMBER_PLACE = 290f, OUTLINE = 8f;
    private const int USUAL_SLICES = 6;

    /// <summary>Now and then it takes its time.</summary>
    private const float REGULAR_SECONDS = 1.1f, SLOW_SECONDS = 1.8f, SLOW_SHARE = 0.15f;
    private const float COUNT_SECONDS = 0.35f;

    /// <summary>Makes a wheel of so many slices.</summary>
    [SceneData] internal Func<int, Wheel> make = null!;

    /// <summary>Of the largest slice. The others are numbers, to be read from afar.</summary>
    [SceneData] internal string largest = "";

    private IReadOnlyList<int> sliceResults = [];
    private Wheel? made;
    private Tween? counting;
    private int shownBet;

    internal Wheel wheel => made ??= make(USUAL_SLICES);

    /// <param name="results">Steps for a bet of 1.</param>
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
            slice.picture.SceneObject.SetActive(result == most);
            if (result == most)
                continue;

            slice.number.Style = slice.number.Style with { Size = size, OutlineWidth = OUTLINE };
            slice.number.Sized(size * 1.6f, size * 1.2f).At(Spot.Middle, y: NUMBER_PLACE);
        }

        counting?.Stop();
        ShowResults(shownBet = bet);
    }

    /// <summary>All slices count up or down to it.</summary>
    public void UpdateResultsOnBetChanged(int bet)
    {
        int before = shownBet;
        if (bet == before)
            return;

        shownBet = bet;
        counting?.Stop();
        counting = this.Animate(COUNT_SECONDS, t => ShowResults(float.Lerp(before, bet, t)));
    }

    /// <summary>The server is asked where it stops.</summary>
    /// <param name="speed">1 as usual.</param>
    public void StartRaffle(float speed) => wheel.SetOff(speed);

    /// <summary>The turn is over, and the next one can be anything.</summary>
    public void Rest() => wheel.Rest();

    /// <summary>Ends when it has come to rest there.</summary>
    /// <param name="result">As it was rendered; one that is on no slice is shown on the first.</param>
    /// <param name="speed">1 as usual.</param>
    public Task StopRaffle(int result, float speed)
    {
        int slice = Math.Max(0, sliceResults.ToList().IndexOf(result));
        return wheel.SpinTo(slice, (Luck.NextSingle() < SLOW_SHARE ? SLOW_SECONDS : REGULAR_SECONDS) / speed);
    }

    private void ShowResults(float bet)
    {
        foreach ((WheelSlice slice, int result) in wheel.Slices.Zip(sliceResults))
            slice.Render(Host.Assets.GetPicture(largest), (long)MathF.Round(result * bet));
    }
}
