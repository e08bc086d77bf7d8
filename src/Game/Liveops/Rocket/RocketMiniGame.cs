namespace Kestrane.Tolvik;

/// <summary>
/// The match behind a visit. The server says when a rocket will burst; what it is worth until then is counted here. That a rocket was
/// left is told at once: the server holds it against its clock, and nothing that was taken is lost with a game that is closed meanwhile.
/// </summary>
public sealed class RocketMiniGame : SocialGame
{
    private const long LAUNCH = 1, ROUND_END = 2, QUIT = 4, CASHOUT = 5;

    private readonly RocketCourse course;
    private readonly MissionHandler gaeBase;
    private readonly Func<string, long, long> scale;
    private readonly Dictionary<string, long> totalCashoutsPrizes = [];

    private Task leaving = Task.CompletedTask;

    /// <summary>How the last flight has ended, until the server has answered.</summary>
    private (string Key, object? Value)[]? untold;
    private long launchTime;
    private int rocketBet, secondsTillExplode;

    /// <param name="scale">Lets an amount of a currency grow with the player's level.</param>
    public RocketMiniGame(Client client, string matchId, RocketCourse course, MissionHandler gaeBase, Func<string, long, long> scale)
        : base(client, matchId, Rocket.SOCIAL_GAME_ID) => (this.course, this.gaeBase, this.scale) = (course, gaeBase, scale);

    /// <summary>What one rocket is worth now; nothing before there is something to be taken.</summary>
    public IReadOnlyDictionary<string, long> Prizes { get; private set; } = new Dictionary<string, long>();

    /// <summary>In metres.</summary>
    public double Altitude { get; private set; }

    /// <summary>Whole ones, since the launch was answered.</summary>
    public int SecondsFromLaunch { get; private set; }

    /// <summary>Until it has burst, also when it was left before.</summary>
    public bool IsFlying { get; private set; }

    /// <summary>The same for all rockets of the bet: so much would be paid.</summary>
    public IReadOnlyDictionary<string, long> Worth => RocketCourse.Multiply(Prizes, rocketBet);

    /// <summary>What was taken; nothing when the rocket has burst with it.</summary>
    public IReadOnlyDictionary<string, long> CashoutPrizes { get; private set; } = new Dictionary<string, long>();
    public double CashoutAltitude { get; private set; }

    /// <summary>The part of it that the bet has added to what one rocket brings.</summary>
    public IReadOnlyDictionary<string, long> BetBonus => CashoutPrizes.ToDictionary(prize => prize.Key, prize => prize.Value - prize.Value / rocketBet);
    public bool IsCashout => CashoutPrizes.Count > 0;

    /// <summary>Of all flights of the visit.</summary>
    public IReadOnlyDictionary<string, long> TotalCashoutsPrizes => totalCashoutsPrizes;

    /// <summary>What the flight brings to the event's bar.</summary>
    public int Points { get; private set; }

    /// <summary>Something was asked and not answered: only the server knows what the player has.</summary>
    public bool IsInDoubt { get; private set; }

    public Task Join() => JoinMatch<object>();

    /// <summary>Ends when the rocket may start. A slow line costs nothing of its flight.</summary>
    public async Task LaunchRocket(int bet)
    {
        await TellEnd();
        (Prizes, CashoutPrizes) = (new Dictionary<string, long>(), new Dictionary<string, long>());
        (Altitude, CashoutAltitude, Points) = (0.0, 0.0, 0);
        try
        {
            Launched answer = await Ask<Launched>(LAUNCH, ("rocketBet", bet));
            secondsTillExplode = answer.secondsTillExplode ?? throw new System.Text.Json.JsonException("Nothing is said of the rocket's end.");
        }
        catch
        {
            IsInDoubt = true;
            throw;
        }

        (rocketBet, launchTime, SecondsFromLaunch, IsFlying) = (bet, Clock.GetTimestamp(), 0, true);
    }

    /// <summary>Looks at the clock.</summary>
    /// <returns>Another second has begun: it is worth more, or has burst.</returns>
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

    /// <summary>Leaves the rocket with what it is worth now. It flies on.</summary>
    /// <returns>False when there was nothing to be taken yet, or any more.</returns>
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

    /// <summary>The player has seen enough of a rocket that was left: it is as high as it will ever be.</summary>
    public void SkipToEnd()
    {
        if (IsFlying && IsCashout)
            Burst();
    }

    /// <summary>Tells how the last flight has ended, unless the server knows.</summary>
    /// <returns>What its points have led to.</returns>
    public async Task<List<PrizeBundle>> TellEnd()
    {
        if (untold is not { } end)
            return [];

        try
        {
            // The server takes the second from the closing message if the one about the leaving was lost.
            await leaving.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
            RoundEnd answer = await Ask<RoundEnd>(ROUND_END, end);
            untold = null;
            return answer.gaePrizeBundles;
        }
        catch
        {
            // Told later, it may be worth less.
            IsInDoubt = true;
            throw;
        }
    }

    /// <summary>Tells what is untold, and leaves the match.</summary>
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
