using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A number on the screen. The value changes at once, while the shown number counts towards it.</summary>
public sealed class Counter : Component
{
    [SceneData] internal TextHolder? textHolder;

    /// <summary>The picture at which flying rewards land.</summary>
    [SceneData] internal Transform? picture;

    /// <summary>Used when there is no <see cref="textHolder"/>.</summary>
    [SceneData] internal Label? text;

    /// <summary>{0} is the value, {1} the capacity.</summary>
    [SceneData] internal string template = "{0}";
    [SceneData] internal NumberFormat maxFormatting = NumberFormat.Billion;

    /// <summary>Seconds for each unit of a change, and the most that a change may take.</summary>
    [SceneData] internal float speed = 0.02f;
    [SceneData] internal double maxAnimationTime = 0.8;
    [SceneData] internal double minBeatTime = 0.08;

    public readonly SceneEvent OnStart = new(), OnFinish = new(), OnBeat = new(), OnDecreaseBeat = new();
    public readonly SceneEvent OnValueIncreased = new(), OnValueDecreased = new();

    /// <summary>Raised with the change, which is negative for a decrease.</summary>
    public readonly SceneEvent<double> OnValueChange = new();
    public readonly SceneEvent<double> OnValueSet = new();

    private long capacity;
    private double shown, initialAmount, desiredAmount, animationTime, beatTime;
    private double startDelay, startTime, nextBeat;
    private bool isRequested, isCounting;

    public double Value { get; private set; }
    public Transform Target => picture ?? Transform;
    public bool IsFull => Conversion.AreEqual(Value, capacity);

    /// <summary>Shows the value at once. A capacity of 0 isn't shown.</summary>
    public void SetValue(long value, long capacity)
    {
        OnValueSet.Raise(value);
        if (!Conversion.AreEqual(Value, value))
            (value < Value ? OnValueDecreased : OnValueIncreased).Raise();
        setValue(value, capacity);
    }

    /// <summary>Like <see cref="SetValue"/>, but raises no events.</summary>
    public void setValue(double value, long capacity)
    {
        Value = value;
        this.capacity = capacity;
        Show(value);
    }

    /// <summary>Counters that change instantly show no capacity from then on.</summary>
    public void IncreaseValueInstantly(long value) => ChangeInstantly(value);

    public void DecreaseValueInstantly(long value) => ChangeInstantly(-value);

    /// <summary>Counts up, with about one beat per <c>factor</c> units.</summary>
    /// <param name="delay">Seconds until the counting begins, for rewards that are still flying.</param>
    public void IncreaseValue(double value, long factor, float delay = 0f) => Change(value, value, factor, OnValueIncreased, delay);

    public void DecreaseValue(double value, long factor) => Change(-value, value, factor, OnValueDecreased);

    public void Reset()
    {
        if (SceneObject.IsActiveInScene)
            DecreaseValue(Value, 1);
    }

    public void SetActive(bool isActive) => SceneObject.SetActive(isActive);

    /// <summary>Shows a text in place of the number, until the value changes.</summary>
    public void SetText(string words)
    {
        if (text.Exists())
            text.Text = words;
    }

    /// <summary>Beside a value that is written in full, a capacity of thousands is too: "620/1,000", and then "1.2K/2K".</summary>
    public string FormatValue(double number) => capacity == 0
        ? string.Format(CultureInfo.InvariantCulture, template, Format(number))
        : string.Format(
            CultureInfo.InvariantCulture, template, Format(Math.Clamp(number, 0, capacity)), Format(capacity, digits: number < 1000d ? 4 : 3));

    public override void Created()
    {
        base.Created();
        if (template.Length == 0)
            template = "{0}";
    }

    public override void Update(float deltaTime)
    {
        if (isRequested)
        {
            isRequested = false;
            startTime = Clock.GameTime + startDelay;
            nextBeat = startTime + beatTime;
            OnStart.Raise();
        }

        if (!isCounting || Clock.GameTime < startTime)
            return;

        if (Clock.GameTime >= nextBeat)
        {
            nextBeat += beatTime;
            (desiredAmount < 0 ? OnDecreaseBeat : OnBeat).Raise();
        }

        if (Conversion.AreEqual(shown, Value))
        {
            isCounting = false;
            OnFinish.Raise();
            return;
        }

        double progress = animationTime > 0 ? Math.Min(1, (Clock.GameTime - startTime) / animationTime) : 1;
        Show(progress < 1 ? initialAmount + (desiredAmount * progress) : Value);
    }

    private string Format(double number, int digits = 3) => Conversion.FormatNumber(number, maxFormatting, digits);

    private void ChangeInstantly(long change)
    {
        OnValueChange.Raise(change);
        (change < 0 ? OnValueDecreased : OnValueIncreased).Raise();
        setValue(Value + change, 0);
    }

    private void Change(double change, double amount, long factor, SceneEvent direction, float delay = 0f)
    {
        OnValueChange.Raise(change);
        direction.Raise();

        initialAmount = shown = Value;
        desiredAmount = change;
        Value += change;
        startDelay = delay;
        animationTime = Math.Min(maxAnimationTime, speed * amount);

        // A change by 0 still has one beat; without this check, the interval would be 0 divided by 0.
        beatTime = amount > 0 ? Math.Max(animationTime * factor / amount, minBeatTime) : minBeatTime;
        isRequested = isCounting = true;
    }

    private void Show(double number)
    {
        shown = number;
        if (textHolder.Exists())
            textHolder.Render(Math.Round(number));
        else if (text.Exists())
            text.Text = FormatValue(number);
    }
}
