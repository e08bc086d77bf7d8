using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class ConversionShould
{
    [Theory]
    [InlineData(999d, NumberFormat.Billion, 3, "999")]
    [InlineData(1234d, NumberFormat.Billion, 3, "1.23K")]
    [InlineData(999_999d, NumberFormat.Billion, 3, "1000K")]
    [InlineData(1_500_000d, NumberFormat.Billion, 3, "1.5M")]
    [InlineData(3e12, NumberFormat.Billion, 3, "3000B")]
    [InlineData(5_000_000d, NumberFormat.Thousand, 3, "5000K")]
    [InlineData(1234d, NumberFormat.None, 0, "1,234")]
    [InlineData(-1500d, NumberFormat.Billion, 3, "-1,500")]
    public void WriteNumbersShort(double number, NumberFormat largestUnit, int digits, string expected) =>
        Assert.Equal(expected, Conversion.FormatNumber(number, largestUnit, digits));

    [Theory]
    [InlineData(true, 9L, 5L)]
    [InlineData(false, 9L, 9L)]
    [InlineData(false, "9", null)]
    public void FindTheNumberOnTheCounterOfAnOffer(bool hasBalance, object amount, long? expected)
    {
        Dictionary<string, long> balances = hasBalance ? new() { ["CN"] = 5, ["ST"] = 6 } : [];
        Assert.Equal(expected, Conversion.GetCounterAmount(new Dictionary<string, object?>
        {
            ["vc_balance"] = balances,
            ["counterAmount"] = amount
        }));
    }
}
