/*
 * Checks how cookie headers are parsed, queried, merged and printed, mostly by comparing the
 * printed text, and how cookies are taken from a response.
 */
using Brumedo.Http;
using Brumedo.Loyalty.Extensions;

namespace Kestrane.Services.Tests;

public class CookieShould
{
    /// <summary>
    /// Parts without a name are dropped, spaces are trimmed, and equal names are grouped where the
    /// name first appeared. Names are case-sensitive, so A stays apart from a.
    /// </summary>
    [Theory]
    [InlineData(" a = 1 ; ;b; =x; a=2;c= ;A=3", "a=1; a=2; b; c=; A=3")]
    [InlineData("accessToken=a=b+/==", "accessToken=a=b+/==")]
    [InlineData("", "")]
    [InlineData(null, "")]
    public void PutHeadersInOrder(string? header, string printed) => Assert.Equal(printed, Cookie.Parse(header).ToString());

    [Fact]
    public void DistinguishEmptyValuesFromMissingOnes()
    {
        Cookie cookie = Cookie.Parse("a=1;a=2;none;empty=");
        Assert.Equal(["1", "2"], cookie.GetValues("a"));
        Assert.Equal(("1", null, "", null),
            (cookie.GetValue("a"), cookie.GetValue("none"), cookie.GetValue("empty"), cookie.GetValue("unknown")));
        Assert.Equal((false, true, true, false),
            (cookie.HasValue("none"), cookie.Contains("none"), cookie.HasValue("empty"), cookie.Contains("unknown")));
        // Merging follows the same grouping: a=3 joins the other a values, while the new name b
        // goes last.
        Assert.Equal("a=1; a=2; a=3; none; empty=; b=4", cookie.Merge(Cookie.Parse("b=4;a=3")).ToString());
        Assert.Equal("a=1; a=2; none; none; empty=", cookie.With("none", null).ToString());
    }

    [Fact]
    public void BeReadFromAnswers()
    {
        HttpResponse response = new(200, null, new Dictionary<string, IReadOnlyCollection<string>> { ["set-cookie"] = ["a=1", "b=2;c"] });
        Assert.Equal("a=1; b=2; c", response.GetSetCookie().ToString());
        // A missing header gives the shared empty instance, not null.
        Assert.Same(Cookie.Empty, response.GetCookie());
    }
}
