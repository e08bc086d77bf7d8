namespace Kestrane.Ombrix;

/// <summary>Turns clockwise to a given slice. A press finishes the spin at once.</summary>
public sealed class Wheel : Component
{
    private const float LEAN_DEGREES = 12f;
    private const float LEAN_SECONDS = 0.15f;
    private const float HURRY_SECONDS = 0.3f;
    private const float SHOW_SECONDS = 0.3f;
    private const float GROWTH = 0.25f;
    private const float TURNS_PER_SECOND = 1.1f;

    /// <summary>The speed while no target is known, and its increase, in degrees per second.</summary>
    private const float FREE_PACE = 1080f, FREE_GAIN = 3600f;
    private const float ROLL_OUT_SECONDS = 0.5f;

    /// <summary>The share of the time in which the wheel accelerates.</summary>
    private const float START = 0.1f;

    /// <summary>The pointer slows the wheel noticeably at this many last pegs.</summary>
    private const float SLOW_PEGS = 4f;

    /// <summary>How much of its speed the wheel loses at a peg, and regains behind it.</summary>
    private const float HOLD = 0.8f;

    private const float POINTER_DEGREES = 26f;

    /// <summary>The share of the distance between two pegs on which the pointer bends.</summary>
    private const float BEND = 0.4f;
    private const float SPRING = 22f;

    /// <summary>Faster ticks would merge into a hum.</summary>
    private const float SECONDS_BETWEEN_TICKS = 0.045f;
    private const int HIGHEST_NOTE = 5;

    [SceneData] internal List<WheelSlice> slices = [];

    /// <summary>The disc and the pegs turn. The winning slice is moved to the front, above the rim.</summary>
    [SceneData] internal Rect disc = null!, pegs = null!, front = null!;

    /// <summary>The center, which doesn't turn: a place for a button.</summary>
    [SceneData] internal Rect hub = null!;
    [SceneData] internal Rect pointer = null!;

    /// <summary>Shines behind the winning slice.</summary>
    [SceneData] internal Image light = null!;
    [SceneData] internal SoundSource tick = null!, chord = null!;
    [SceneData] internal int pegsPerSlice;

    private Tween? turning;
    private Task spin = Task.CompletedTask;
    private WheelSlice? won;

    /// <summary>Clockwise.</summary>
    private float degrees;
    private float lean;
    private int pegsLeft;
    private double lastTick;
    private bool isHurried;

    /// <summary>The speed in degrees per second while no target is known; otherwise 0.</summary>
    private float pace, fullPace;
    private bool isFree;

    public IReadOnlyList<WheelSlice> Slices => slices;

    private float PegDegrees => 360f / (slices.Count * pegsPerSlice);

    /// <summary>Starts to turn, until <see cref="SpinTo"/> sets the target.</summary>
    /// <param name="speed">A factor for the usual speed.</param>
    public void SetOff(float speed = 1f)
    {
        if (isFree || !spin.IsCompleted)
            return;

        PutBack();
        (isFree, fullPace) = (true, FREE_PACE * speed);
        TurnFreely(FREE_GAIN * speed).Forget("Turning a wheel");
    }

    /// <summary>
    /// Turns to a slice. Completes when the wheel has stopped and the slice is shown large. A spin that still runs is finished at once
    /// first.
    /// </summary>
    public Task SpinTo(int slice, float seconds) => spin = SpinAfter(spin, slice, seconds);

    private async Task SpinAfter(Task before, int slice, float seconds)
    {
        while (!before.IsCompleted)
        {
            Hurry();
            await Clock.NextFrame();
            UntilDestroyed.ThrowIfCancellationRequested();
        }

        isHurried = false;
        PutBack();

        bool isRolling = isFree;
        await Clock.WaitWhile(() => isFree && pace < fullPace, UntilDestroyed);

        (isFree, pace) = (false, 0f);
        if (!isRolling)
            await LeanBack();

        float turns = MathF.Max(1f, MathF.Round(seconds * TURNS_PER_SECOND)) * 360f;
        float way = turns + Modulo(-slices[slice].place - degrees - turns);
        float end = degrees + way;

        // Chooses the duration so that the wheel keeps its speed.
        if (isRolling)
            seconds = FindFirstPace(way / PegDegrees) * PegDegrees / fullPace;
        float progress = 0f;
        await (turning = this.Animate(seconds, Go, Curve.Linear));
        if (isHurried)
        {
            float from = progress;
            await (turning = this.Animate(HURRY_SECONDS, t => Go(float.Lerp(from, 1f, t)), Curve.OutQuad));
        }

        degrees = Modulo(end);
        await Present(slices[slice]);

        void Go(float t)
        {
            progress = t;
            float left = PegsLeft(t, way / PegDegrees, isRolling ? 0f : START);
            Turn(end - left * PegDegrees);
            Touch(left);
        }
    }

    public void Hurry()
    {
        if (turning is not { IsRunning: true } || isHurried)
            return;

        isHurried = true;
        turning.Stop();
    }

    /// <summary>Shows all slices alike again after the prize was seen. A wheel without a target rolls to a stop.</summary>
    public void Rest()
    {
        if (isFree)
            RollOut();
        if (won is not { } slice || !spin.IsCompleted)
            return;

        this.Animate(SHOW_SECONDS, t =>
        {
            if (won == slice)
                Show(slice, 1f - t);
            if (t >= 1f)
                PutBack();
        });
    }

    private async Task LeanBack()
    {
        float start = degrees;
        await this.Animate(LEAN_SECONDS, t => Turn(start - LEAN_DEGREES * t), Curve.OutQuad);
    }

    private async Task TurnFreely(float gain)
    {
        await LeanBack();
        while (isFree)
        {
            pace = MathF.Min(fullPace, pace + gain * Clock.GameDelta);
            Turn(Modulo(degrees + pace * Clock.GameDelta));
            Touch(slices.Count * pegsPerSlice - degrees / PegDegrees);
            await Clock.NextFrame();
            UntilDestroyed.ThrowIfCancellationRequested();
        }
    }

    private void RollOut()
    {
        (isFree, pace) = (false, 0f);
        float start = degrees, slice = 360f / slices.Count, end = (MathF.Ceiling(degrees / slice) + 1f) * slice;
        this.Animate(ROLL_OUT_SECONDS, t => Turn(float.Lerp(start, end, t)), Curve.OutQuad);
    }

    /// <summary>The number of pegs that pass slowly at the end, which lets the player hope for each of them.</summary>
    private static float FindSlowPegs(float all) => MathF.Min(11f, all / 2f);

    /// <summary>The initial speed of <see cref="PegsLeft"/>, in pegs per duration of the spin.</summary>
    private static float FindFirstPace(float all) => 1.6f * FindSlowPegs(all) + 3f * (all - FindSlowPegs(all));

    /// <summary>The number of pegs left after a share of the time. The wheel stops in the middle between two.</summary>
    /// <param name="start">The share of the time in which the wheel accelerates.</param>
    private static float PegsLeft(float t, float all, float start)
    {
        float passed = (t < start ? t * t / (2f * start) : t - start / 2f) / (1f - start / 2f);
        float left = 1f - passed;

        float slow = FindSlowPegs(all);
        float pegs = slow * MathF.Pow(left, 1.6f) + (all - slow) * left * left * left;
        float hold = HOLD * Math.Clamp(1f - (pegs - 0.5f) / SLOW_PEGS, 0f, 1f);
        return pegs + hold * MathF.Sin(pegs * MathF.Tau) / MathF.Tau;
    }

    private static float Modulo(float angle) => angle - MathF.Floor(angle / 360f) * 360f;

    private void Turn(float to)
    {
        degrees = to;
        disc.Transform.LocalAngles = pegs.Transform.LocalAngles = new Vector3(0f, 0f, -to);
    }

    /// <summary>Bends the pointer at the next peg, and lets it snap back behind it.</summary>
    private void Touch(float left)
    {
        float distance = left + 0.5f - MathF.Floor(left + 0.5f);
        lean = MathF.Max(1f - distance / BEND, lean * MathF.Exp(-SPRING * Clock.GameDelta));
        pointer.Transform.LocalAngles = new Vector3(0f, 0f, POINTER_DEGREES * lean);

        int now = (int)MathF.Floor(left + 0.5f);
        if (now == pegsLeft)
            return;

        pegsLeft = now;
        if (Clock.GameTime - lastTick < SECONDS_BETWEEN_TICKS)
            return;

        // The ticks get lower, down to the note of the final chord.
        lastTick = Clock.GameTime;
        tick.Note = Math.Min(now, HIGHEST_NOTE);
        tick.Play();
    }

    private async Task Present(WheelSlice slice)
    {
        won = slice;
        slice.Transform.SetParent(front);
        chord.Play();
        await this.Animate(SHOW_SECONDS, t => Show(slice, t), Curve.OutBack);
    }

    private void Show(WheelSlice slice, float t)
    {
        slice.SetScale(1f + GROWTH * t);
        light.Color = new Color(light.Color, Math.Clamp(t, 0f, 1f));
        pointer.AnchoredPosition = pointer.AnchoredPosition with { Y = GROWTH * t * disc.Size.Y / 2f };
        foreach (WheelSlice each in slices)
            if (each != slice)
                each.group.Alpha = 1f - 0.5f * Math.Clamp(t, 0f, 1f);
    }

    private void PutBack()
    {
        if (won == null)
            return;

        Show(won, 0f);
        won.Transform.SetParent(disc);
        won = null;
    }
}
