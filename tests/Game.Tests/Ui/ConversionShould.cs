using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class ConversionShould
{
    [Theory]
    [InlineData(true, 9L, 5L)]
    [InlineData(false, 9L, 9L)]
    [InlineData(false, "9", null)]
    public void TellWhatAnOfferCounts(bool hasBalance, object amount, long? expected)
    {
        Dictionary<string, long> balances = hasBalance ? new() { ["CN"] = 5, ["ST"] = 6 } : [];
        Assert.Equal(expected, Conversion.GetCounterAmount(new Dictionary<string, object?>
        {
            ["vc_balance"] = balances,
            ["counterAmount"] = amount
        }));
    }
}
