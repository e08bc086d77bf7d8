using Brumedo.Loyalty.Exceptions;

namespace Kestrane.Services.Tests;

/// <summary>Tests links back to the game from logins that began on a web page.</summary>
public class LoyaltyDeepLinksShould
{
    private const string BACK = "https%3A%2F%2Fwidget.test%3A8443%2Fhello%3Fa%3D1";

    [Theory]
    [InlineData("type=LOGIN&auth_handoff_id=h%201", "https://widget.test:8443/widget/furrow?lang=is&auth_handoff_id=h%201")]
    [InlineData("TYPE=IDENTITY_UPGRADE&AUTH_HANDOFF_ID=h1&redirecturl=" + BACK, "https://widget.test:8443/hello?a=1&auth_handoff_id=h1")]
    [InlineData("type=ACCOUNT_LINK&auth_handoff_id=h1&redirecturl=https%3A%2F%2Felsewhere.test%2F",
        "https://widget.test:8443/widget/furrow?lang=is&auth_handoff_id=h1")]
    public async Task SendThePlayerBackToTheProgramOnly(string query, string opened)
    {
        Membership membership = await new Membership().Begin();
        Uri link = new($"furrow://loyalty?{query}");
        Assert.True(membership.Client.CanHandle(link));
        await membership.Client.HandleDeeplinkAsync(link);

        Assert.Equal([opened], membership.Browser.Calls);
        Assert.Equal(["deeplink_received", "deeplink_proceed"], membership.ReportNames.Where(name => name.StartsWith("deeplink")));
        // The query is left out of the reported address, which keeps the handoff id out of the
        // report.
        Assert.Equal("furrow://loyalty", membership.Reports[^1]["url"]);
        // Tells whether the link asked for a redirect, so it is True even for the one that is not
        // followed.
        Assert.Equal(query.Contains("redirecturl").ToString(), membership.Reports[^1]["redirect"]);
    }

    /// <summary>
    /// Parameter names may have any case, but the value LOGIN may not, and the id must not be
    /// empty.
    /// </summary>
    [Theory]
    [InlineData("furrow://loyalty?type=login&auth_handoff_id=h1")]
    [InlineData("furrow://loyalty?type=LOGIN&auth_handoff_id=")]
    [InlineData("furrow://loyalty/")]
    public async Task LeaveOtherLinksAlone(string link)
    {
        Membership membership = await new Membership().Begin();
        Assert.False(membership.Client.CanHandle(new Uri(link)));
        LoyaltyException failure = await Assert.ThrowsAsync<LoyaltyException>(() => membership.Client.HandleDeeplinkAsync(new Uri(link)));
        Assert.Equal($"No handler found for deeplink:{link}", failure.Message);
    }

    [Fact]
    public async Task OpenNothingWhenTheGameDoesNotConfirm()
    {
        Membership membership = await new Membership().Begin();
        membership.Gateway.Vouches = false;
        await Assert.ThrowsAsync<LoyaltyException>(
            () => membership.Client.HandleDeeplinkAsync(new Uri("furrow://loyalty?type=LOGIN&auth_handoff_id=h1")));
        Assert.Empty(membership.Browser.Calls);
        Assert.DoesNotContain("deeplink_proceed", membership.ReportNames);
    }
}
