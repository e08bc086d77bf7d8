using Kestrane.Platform;

namespace Kestrane.Tests.App;

public sealed class LinksShould : ILinks
{
    private int opened;

    [Theory]
    [InlineData("HTTPS://example.com/offer", 1)]
    [InlineData("http://example.com", 1)]
    [InlineData("mailto:help@example.com", 0)]
    [InlineData("file:///etc/passwd", 0)]
    [InlineData("example.com/offer", 0)]
    [InlineData(null, 0)]
    public void OpenOnlyWebPagesOfAddressesFromOutside(string? address, int expected)
    {
        Assert.Equal(expected == 1, this.OpenURL(address));
        Assert.Equal(expected, opened);
    }

    bool ILinks.Open(Uri address) => ++opened > 0;
}
