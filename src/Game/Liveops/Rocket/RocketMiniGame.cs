namespace Kestrane.Tolvik;

/// <summary>
/// The match behind a visit. The server decides when a rocket bursts, and the game computes its value until then. A cashout is reported at
/// once: the server checks it against its own clock, and the prize isn't lost when the game is closed during the flight.
/// </summary>
public sealed class RocketMiniGame : SocialGame
{
    private const long LAUNCH = 1, ROUND_END = 2, QUIT = 4, CASHOUT = 5;

    private readonly RocketCourse course;
    private readonly MissionHandler gaeBase;
    private readonly Func<string, long, long> scale;
    private readonly Dictionary<string, long> totalCashoutsPrizes = [];

    private Task leaving = Task.CompletedTask;

    /// <summary>The result of the last flight, until the server has confirmed it.</summary>
    private (string Key, object? Value)[]? untold;
    private long launchTime;
    private int rocketBet, secondsTillExplode;

    /// <param name="scale">Scales an amount of a currency to the player's level.</param>
    public RocketMiniGame(Client client, string matchId, RocketCourse course, MissionHandler gaeBase, Func<string, long, long> scale)
        : base(client, matchId, Rocket.SOCIAL_GAME_ID) => (this.course, this.gaeBase, this.scale) = (course, gaeBase, scale);

    /// <summary>The current value of one rocket; empty until there is something to cash out.</summary>
    public IReadOnlyDictionary<string, long> Prizes { get; private set; } = new Dictionary<string, long>();

    /// <summary>In metres.</summary>
    public double Altitude { get; private set; }

    /// <summary>Full seconds since the server's answer to the launch.</summary>
    public int SecondsFromLaunch { get; private set; }

    /// <summary>True until the rocket bursts, even after a cashout.</summary>
    public bool IsFlying { get; private set; }

    /// <summary>The current value of all rockets of the bet.</summary>
    public IReadOnlyDictionary<string, long> Worth => RocketCourse.Multiply(Prizes, rocketBet);

    /// <summary>The prizes of the cashout; empty when the rocket burst before it.</summary>
    public IReadOnlyDictionary<string, long> CashoutPrizes { get; private set; } = new Dictionary<string, long>();
    public double CashoutAltitude { get; private set; }

    /// <summary>The part of <see cref="CashoutPrizes"/> that exceeds the value of one rocket.</summary>
    public IReadOnlyDictionary<string, long> BetBonus =>
        CashoutPrizes.ToDictionary(prize => prize.Key, prize => prize.Value - prize.Value / rocketBet);
    public bool IsCashout => CashoutPrizes.Count > 0;

    public IReadOnlyDictionary<string, long> TotalCashoutsPrizes => totalCashoutsPrizes;

    /// <summary>The points that the flight brings to the event's bar.</summary>
    public int Points { get; private set; }

    /// <summary>A request has failed, so only the server knows the player's balances.</summary>
    public bool IsInDoubt { get; private set; }

    public Task Join() => JoinMatch<object>();

    /// <summary>Ends when the rocket may start. The flight's clock starts then, so that a slow connection costs no flight time.</summary>
    public async Task LaunchRocket(int bet)
    {
        await TellEnd();
        (Prizes, CashoutPrizes) = (new Dictionary<string, long>(), new Dictionary<string, long>());
        (Altitude, CashoutAltitude, Points) = (0.0, 0.0, 0);
        try
        {
            Launched answer = await Ask<Launched>(LAUNCH, ("rocketBet", bet));
            secondsTillExplode = answer.secondsTillExplode ?? throw new System.Text.Json.JsonException("The time of the rocket's burst is missing.");
        }
        catch
        {
            IsInDoubt = true;
            throw;
        }

        (rocketBet, launchTime, SecondsFromLaunch, IsFlying) = (bet, Clock.GetTimestamp(), 0, true);
    }

    /// <summary>Updates the flight from the clock.</summary>
    /// <returns>True when another second has begun: the rocket has gained value, or burst.</returns>
    public bool Tick()
    {
        int second = (int)Clock.GetElapsedTime(launchTime).TotalSeconds;
        if (!IsFlying || second == SecondsFromLaunch)
            return false;

        SecondsFromLaunch = second;
        if (second > secondsTillExplode)
            Burst();
        else if (second >= RocketCourse.SHORTEST)
            (Prizes, Altitude) = (course.PrizesAt(second, scale), course.AltitudeAt(second));
        return true;
    }

    /// <summary>Cashes out the current value. The rocket flies on.</summary>
    /// <returns>False when there is nothing to cash out yet, or no longer.</returns>
    public bool Cashout()
    {
        if (!IsFlying || IsCashout || Prizes.Count == 0)
            return false;

        (CashoutPrizes, CashoutAltitude) = (Worth, Altitude);
        foreach ((string code, long amount) in CashoutPrizes)
            totalCashoutsPrizes[code] = totalCashoutsPrizes.GetValueOrDefault(code) + amount;
        End(SecondsFromLaunch, CashoutAltitude);
        leaving = Ask<object>(CASHOUT, ("cashoutSeconds", SecondsFromLaunch));
        return true;
    }

    /// <summary>Ends the flight early after a cashout, when the player doesn't want to watch the rest.</summary>
    public void SkipToEnd()
    {
        if (IsFlying && IsCashout)
            Burst();
    }

    /// <summary>Reports the result of the last flight, unless the server has it already.</summary>
    /// <returns>The prizes that the bar's points have reached.</returns>
    public async Task<List<PrizeBundle>> TellEnd()
    {
        if (untold is not { } end)
            return [];

        try
        {
            // If the cashout's own message was lost, the server takes the second from this one.
            await leaving.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
            RoundEnd answer = await Ask<RoundEnd>(ROUND_END, end);
            untold = null;
            return answer.gaePrizeBundles;
        }
        catch
        {
            // The server may pay less for a result that arrives late.
            IsInDoubt = true;
            throw;
        }
    }

    /// <summary>Reports an open result, and leaves the match.</summary>
    public async Task QuitGame()
    {
        IsFlying = false;
        try
        {
            await TellEnd();
            await QuitGame<object>(QUIT);
        }
        catch
        {
            IsInDoubt = true;
            LeaveMatch();
            throw;
        }
    }

    private void Burst()
    {
        SecondsFromLaunch = secondsTillExplode;
        (Prizes, Altitude) = (course.PrizesAt(secondsTillExplode, scale), course.AltitudeAt(secondsTillExplode));
        IsFlying = false;
        if (!IsCashout)
            End(second: 0, altitude: null);
    }

    private void End(int second, double? altitude)
    {
        Points = course.CountPoints(gaeBase, altitude, rocketBet);
        untold = [("cashoutSeconds", second), ("prizes", CashoutPrizes), ("cashoutAltitude", CashoutAltitude)];
    }

    private sealed class Launched
    {
        public int? secondsTillExplode { get; set; }
    }

    private sealed class RoundEnd
    {
        public List<PrizeBundle> gaePrizeBundles { get; set; } = [];
    }
}
