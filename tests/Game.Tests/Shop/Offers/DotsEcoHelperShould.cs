using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop.Offers;

public sealed class DotsEcoHelperShould
{
    [Theory]
    [InlineData("token", "buy&1", "https://trees.example/link/certificate?app_token=token&certificate_info=buy%261&impact_qty=1&allocation_id=7"
        + "&remote_user_id=AB&name_on_certificate=Mina%20%C3%89&certificate_design=hero-1&uid=1")]
    [InlineData("", "buy&1", "https://trees.example/home")]
    [InlineData("token", null, "https://trees.example/home")]
    public void LeadToTheCertificateOfTheLastPurchaseOrElseHome(string token, string? transaction, string expected) =>
        Assert.Equal(expected, DotsEcoHelper.GenerateUrl(
            new() { certificates = "https://trees.example", home = "https://trees.example/home", allocationId = "7", appToken = token },
            transaction, "AB", "Mina É"));
}
