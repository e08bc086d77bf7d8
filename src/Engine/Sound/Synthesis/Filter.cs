namespace Kestrane.Engine;

/// <summary>Lets some frequencies through more than others.</summary>
internal sealed class Filter
{
    private readonly double b0, b1, b2, a1, a2;
    private double x1, x2, y1, y2;

    private Filter(double b0, double b1, double b2, double a0, double a1, double a2)
        => (this.b0, this.b1, this.b2, this.a1, this.a2) = (b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0);

    public static Filter HighShelf(double hertz, double decibels, double quality)
    {
        double k = Math.Tan(Math.PI * hertz / Waveform.RATE);
        double high = Math.Pow(10.0, decibels / 20.0), edge = Math.Pow(high, 0.4996667741545416);
        return new Filter(
            high + edge * k / quality + k * k, 2.0 * (k * k - high), high - edge * k / quality + k * k,
            1.0 + k / quality + k * k, 2.0 * (k * k - 1.0), 1.0 - k / quality + k * k);
    }

    public static Filter HighPass(double hertz, double quality)
    {
        double k = Math.Tan(Math.PI * hertz / Waveform.RATE), a0 = 1.0 + k / quality + k * k;
        return new Filter(a0, -2.0 * a0, a0, a0, 2.0 * (k * k - 1.0), 1.0 - k / quality + k * k);
    }

    public double Next(double x)
    {
        double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        (x1, x2, y1, y2) = (x, x1, y, y1);
        return y;
    }
}
