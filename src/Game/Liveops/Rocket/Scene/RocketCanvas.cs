using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>
/// The controls over the flight: the rocket's current value, and the button to cash out. Between flights they show the bet, and the prizes
/// on the event's bar.
/// </summary>
public sealed class RocketCanvas : EventCanvas
{
    private const string INFO_POPUP_ID = "rocketInfoPopup", BET_POPUP_ID = "updateRocketBet", HIGHER_BET_POPUP_ID = "higherRocketBetPopup";

    private const float COUNT_SECONDS = 0.35f, CLIMB_SECONDS = 0.9f;
    private const float FADE_SECONDS = 0.3f, SAIL_SECONDS = 0.6f, STILL_SECONDS = 0.25f, MOMENT_TO_SEE = 0.5f;

    /// <summary>The part of a flight over which the excitement rises. After that it stays the same.</summary>
    private const float EXCITING_SECONDS = 12f;

    /// <summary>Semitones above the lowest tone.</summary>
    private const int HIGHEST_TONE = 24;

    /// <summary>The height at which the prize lands, as a share of the screen: below the pilot's feet.</summary>
    private const float LANDING = 0.645f;
    private static readonly Vector2 overhead = new(0f, -232f);

    /// <summary>The point by which a lost prize hangs before it falls.</summary>
    private static readonly Vector2 nail = new(0.16f, 0.7f), center = new(0.5f, 0.5f);
    private static readonly Color sunlight = new(255, 214, 110, 150), grey = new(196, 196, 214);

    [SceneData] internal RocketFlight stage = null!;
    [SceneData] internal GaeBar gaeBar = null!;
    [SceneData] internal Interactable launch = null!;
    [SceneData] internal Counter rocketsCounter = null!;
    [SceneData] internal BetButton betButton = null!;
    [SceneData] internal Button cashout = null!, reset = null!, back = null!, info = null!, barInfo = null!;
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal PrizeGranter prizeGranter = null!;

    /// <summary>Holds the prizes until the way back.</summary>
    [SceneData] internal Image basket = null!;

    /// <summary>The value that a rocket reaches after the seconds that the event names.</summary>
    [SceneData] internal WorthRow hope = null!;
    [SceneData] internal Label hopeTime = null!;

    /// <summary>Shown in flight: the altitude, the prize with its light, and the prize that a later cashout would have brought.</summary>
    [SceneData] internal Ruler ruler = null!;
    [SceneData] internal Rect prize = null!, cashoutPlace = null!, couldHaveWon = null!;
    [SceneData] internal Image light = null!;
    [SceneData] internal WorthRow worth = null!, couldHaveWonWorth = null!;

    /// <summary>Shown below the prize: the bet, after a cashout its altitude, and the part that comes from the bet.</summary>
    [SceneData] internal Label height = null!, betTitle = null!;
    [SceneData] internal Rect betPlace = null!;
    [SceneData] internal WorthRow betWorth = null!;

    /// <summary>Covers the whole screen after a cashout: a press skips the rest of the flight.</summary>
    [SceneData] internal Button skip = null!;
    [SceneData] internal SoundSource tone = null!, taken = null!;

    public readonly SceneEvent OnLaunchClicked = new(), OnCashoutClicked = new(), OnBetClick = new(), OnInfo = new(),
        OnBarClick = new(), OnSkip = new();

    private double altitude, bestAltitude;

    private int bet;

    /// <summary>The last value of the rocket, and the cashout.</summary>
    private IReadOnlyDictionary<string, long> last = new Dictionary<string, long>(), kept = new Dictionary<string, long>();

    /// <summary>The rocket has been worth more since the cashout.</summary>
    private bool isWorthMore;
    private Tween? counting, climbing;

    public override void Created()
    {
        base.Created();
        launch.OnClick.Add(OnLaunchClicked.Raise);
        cashout.OnClick.Add(OnCashoutClicked.Raise);
        betButton.OnClick.Add(OnBetClick.Raise);
        back.OnClick.Add(OnNavigation);
        info.OnClick.Add(OnInfo.Raise);
        barInfo.OnClick.Add(OnBarClick.Raise);
        skip.OnClick.Add(OnSkip.Raise);
    }

    /// <param name="best">The altitude from which a flight brings the most points.</param>
    /// <param name="currencies">The currencies that rockets bring.</param>
    public void Render(long rockets, int secondsLeft, double best, IEnumerable<string> currencies)
    {
        bestAltitude = best;
        prizeGranter.AddBasket(basket, [.. currencies.Where(code => prizeGranter.FindGrantablePrize(code) == null)]);
        rocketsCounter.SetValue(rockets, 0);
        countdown.StartTimer(secondsLeft);
    }

    /// <param name="seconds">The flight time after which a rocket has this value.</param>
    public void RenderBet(Bet bet, int seconds, IReadOnlyDictionary<string, long> brought)
    {
        betButton.Render(bet);
        RenderHope(seconds, brought);
    }

    internal void RenderHope(int seconds, IReadOnlyDictionary<string, long> brought)
    {
        hopeTime.Text = seconds == 1 ? "1 second" : $"{seconds} seconds";
        hope.Render(brought);
    }

    public void ShowRockets(long rockets) => rocketsCounter.SetValue(rockets, 0);

    /// <summary>Hides the controls. Ends when the rocket has left the pad.</summary>
    public Task Launch(int rockets)
    {
        controls.IsInteractable = false;
        (bet, last) = (rockets, new Dictionary<string, long>());
        rocketsCounter.DecreaseValue(rockets, 1);
        controls.FadeTo(0f, FADE_SECONDS);
        return stage.Launch();
    }

    /// <summary>Shows the value of another second. It is never higher than what the server would pay.</summary>
    public void UpdatePrizes(int second, IReadOnlyDictionary<string, long> prizes, double newAltitude, bool isCashout)
    {
        ShowAltitude(newAltitude);
        last = prizes;
        if (isCashout)
        {
            couldHaveWonWorth.Render(prizes);
            isWorthMore = prizes.Any(prize => prize.Value > kept.GetValueOrDefault(prize.Key));
            ShowMissedPrize();
            return;
        }

        if (!prize.SceneObject.IsActive)
        {
            HangUp();
            cashoutPlace.PopIn();
        }

        tone.Pitch = 0.5f * MathF.Pow(2f, Math.Min(second, HIGHEST_TONE) / 12f);
        tone.Play();
        Count(prizes, MathF.Min(1f, second / EXCITING_SECONDS));
    }

    /// <summary>Shows the cashout: the prize turns to gold, stands still for a moment, and sails down to the pilot.</summary>
    /// <param name="leftAt">The altitude of the cashout. It stays visible while the ruler goes on.</param>
    public async Task Keep(IReadOnlyDictionary<string, long> prizes, double leftAt)
    {
        (kept, isWorthMore) = (prizes, false);
        counting?.Stop();
        cashoutPlace.PopOut();
        ruler.rocket.PopIn();
        taken.Play();
        worth.Render(prizes);
        worth.Paint(Look.Gold, Color.White);
        height.Text = string.Create(CultureInfo.InvariantCulture, $"Taken at {leftAt:N0} m");
        prize.Beat();
        _ = light.Animate(0.3f, t => light.Color = sunlight * t);
        Task leaving = stage.Bail();
        await Clock.GameDelay(STILL_SECONDS, UntilDestroyed);
        await prize.SlideTo(new Vector2(0f, -LANDING * Rect.Size.Y), SAIL_SECONDS, Curve.InOutCubic);
        worth.Burst(Bursts.Coins, 0.6f);
        await leaving;
        skip.Show();
        ShowMissedPrize();
    }

    /// <summary>Shows what a later cashout would have brought, once the player's own prize has landed.</summary>
    private void ShowMissedPrize()
    {
        if (couldHaveWon.SceneObject.IsActive)
            couldHaveWon.Beat();
        else if (isWorthMore && skip.SceneObject.IsActive)
            couldHaveWon.PopIn();
    }

    /// <summary>Shows the burst and its result. Ends when the player has had time to see it.</summary>
    /// <param name="bonus">The part of the cashout that comes from the bet.</param>
    public async Task Explode(bool isCashout, int bet, IReadOnlyDictionary<string, long> bonus)
    {
        skip.Hide();
        climbing?.Stop();
        if (isCashout)
        {
            ruler.PopOut();
            await stage.Burst();
            if (bet == 1)
                return;

            betTitle.Text = $"Bet x{Conversion.FormatNumber(bet)} added";
            betWorth.Render(bonus);
            betPlace.PopIn();
            return;
        }

        counting?.Stop();
        cashoutPlace.PopOut();
        await Task.WhenAll(stage.FallApart(), Drop());
        if (last.Count == 0)
            return;

        couldHaveWonWorth.Render(last);
        couldHaveWon.PopIn();
    }

    /// <summary>Ends when the player wants to go on.</summary>
    public async Task WaitForReset()
    {
        var pressed = new TaskCompletionSource();
        void Press() => pressed.TrySetResult();
        reset.OnClick.Add(Press);
        reset.PopIn();
        await pressed.Task.WaitAsync(UntilDestroyed);
        reset.OnClick.Remove(Press);
        reset.PopOut();
    }

    /// <summary>Puts the cashout into the basket, and the next rocket on the pad.</summary>
    public async Task Reset(IReadOnlyDictionary<string, long> won)
    {
        ruler.Hide();
        couldHaveWon.PopOut();
        if (won.Count > 0)
        {
            basket.PopIn();
            prizeGranter.GrantPrize(won, worth.Transform).Forget("Putting prizes into the basket");
            await Clock.GameDelay(MOMENT_TO_SEE, UntilDestroyed);
        }

        prize.Hide();
        await stage.Reset();
        await controls.FadeTo(1f, FADE_SECONDS);
    }

    /// <summary>Puts prizes of the event's bar into the basket.</summary>
    public Task Keep(IReadOnlyDictionary<string, long> prizes)
    {
        if (!basket.SceneObject.IsActive)
            basket.PopIn();
        return prizeGranter.GrantPrize(prizes, gaeBar.LastStop);
    }

    /// <summary>Ends when the player has closed the explanation.</summary>
    public async Task Explain(IReadOnlyList<Dictionary<string, object?>>? images)
    {
        PopUp rules = await popUps.FindOrThrow<PopUp>(INFO_POPUP_ID);
        await rules.ShowPictures(images);
        await popUps.OpenAndBlockUntilDeactivated(rules);
    }

    /// <param name="isAdvice">The new bet is a suggestion, because the player has more rockets now.</param>
    public async Task TellBet(int bet, bool isAdvice)
    {
        if (await popUps.FindAsync(isAdvice ? HIGHER_BET_POPUP_ID : BET_POPUP_ID) is not TextPopup popup)
            return;

        popup.Render(Conversion.FormatNumber(bet));
        await popUps.Open(popup);
    }

    private void HangUp()
    {
        worth.StartAnew();
        height.Text = bet > 1 ? $"Bet x{Conversion.FormatNumber(bet)}" : "";
        betPlace.Hide();
        (prize.Pivot, prize.AnchoredPosition, prize.Transform.LocalAngles) =
            (center, overhead with { Y = overhead.Y - prize.Size.Y / 2f }, Vector3.Zero);
        light.Color = Color.Transparent;
        prize.Show();
        ruler.rocket.Hide();
        ruler.Show();
    }

    private void Count(IReadOnlyDictionary<string, long> prizes, float excitement)
    {
        counting?.Stop();
        Action<float> count = worth.CountTo(prizes);
        float size = 0.84f + 0.16f * excitement;
        counting = prize.Animate(COUNT_SECONDS, t =>
        {
            count(t);
            prize.SetScale(size * (1f + 0.14f * MathF.Sin(t * MathF.PI)));
        }, Curve.OutQuad);
        worth.Paint(Color.Lerp(Color.White, Look.Gold, excitement), Color.White);
    }

    private void ShowAltitude(double newAltitude)
    {
        climbing?.Stop();
        double before = Math.Min(altitude, newAltitude);
        climbing = ruler.Animate(CLIMB_SECONDS, t =>
        {
            altitude = before + (newAltitude - before) * t;
            ruler.Render((float)altitude, (float)bestAltitude);
        }, Curve.Linear);
    }

    /// <summary>Lets the lost prize hang from one point, and fall.</summary>
    private async Task Drop()
    {
        ruler.Hide();
        if (!prize.SceneObject.IsActive)
            HangUp();
        worth.Paint(grey, grey);

        // The prize turns about that point, so its position must be corrected for the new pivot.
        Vector2 way = (nail - prize.Pivot) * prize.Size;
        prize.Pivot = nail;
        prize.AnchoredPosition += way;
        await prize.Animate(0.7f, t => prize.Transform.LocalAngles = new Vector3(0f, 0f, -26f * t), Curve.OutBounce);
        this.Shout("Puff!", Weight.Good);
        await prize.SlideTo(new Vector2(prize.AnchoredPosition.X, -2300f), 0.5f, Curve.InQuad);
    }
}
