/*
 * Serves the members' page under one address and answers its calls, unless the loyalty program is
 * off. Map sends file requests to Send and data calls to Answer, which turns the bearer token into
 * a player and runs Open or Redeem within a single database.Run. Renewal bypasses Answer, because
 * it needs the other token of the pair.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>The page on which members see their tier and spend their points, and the calls that it makes.</summary>
internal sealed class LoyaltyPage(TitleData titleData, Content content, Database database, Features features) : IEndpoints
{
    private const string ADDRESS = "/widget/tallowbeak", FOLDER = "loyalty/page", FIRST = "page.html";

    /// <summary>The page has tokens, so it may neither run foreign scripts nor send anything to other sites.</summary>
    private const string POLICY = "default-src 'self'; base-uri 'none'; form-action 'none'; frame-ancestors 'none'";

    /// <summary>
    /// Looked up per call, so mapping the routes doesn't create them.
    /// </summary>
    private LoyaltyLogins Logins => features.Get<LoyaltyLogins>();
    private Members Members => features.Get<Members>();
    private LoyaltyRewards Rewards => features.Get<LoyaltyRewards>();

    public void Map(IEndpointRouteBuilder routes)
    {
        if (!LoyaltyGateway.IsOn(titleData))
            return;

        routes.MapGet(ADDRESS, context => Send(context, FIRST));
        // The name is a single path segment, so "member/status" can't match here.
        routes.MapGet($"{ADDRESS}/{{name}}", context => Send(context, (string)context.Request.RouteValues["name"]!));
        routes.MapGet($"{ADDRESS}/member/status", context => Answer(context, Open));
        // Without the header the key is "", which LoyaltyRewards.Redeem refuses.
        routes.MapPost($"{ADDRESS}/member/rewards/{{id}}", context => Answer(context, player => Redeem(
            player, (string)context.Request.RouteValues["id"]!, context.Request.Headers["Idempotency-Key"].ToString())));
        // Takes the AuthToken; Answer's check wants the AccessToken.
        routes.MapPost($"{ADDRESS}/member/renewal", async context =>
            await LoyaltyGateway.Write(context, await database.Run(store => Logins.Renew(store, Gate.ReadBearer(context)))));
    }

    /// <summary>Returns the page's data, and marks the news as read.</summary>
    private object Open(PlayerSession player)
    {
        // Must come before MarkRead, or the list would be empty.
        var news = Members.GetUnread(player);
        Members.MarkRead(player);
        return new { status = Members.GetStatus(player), news, rewards = Rewards.All };
    }

    private object Redeem(PlayerSession player, string id, string key)
    {
        string thanks = Rewards.Redeem(player, id, key);
        // Read after the purchase, so the points already lack the price.
        return new { status = Members.GetStatus(player), thanks };
    }

    private async Task Answer(HttpContext context, Func<PlayerSession, object> work) =>
        await LoyaltyGateway.Write(context, await database.Run(store => work(Logins.Check(store, Gate.ReadBearer(context)))));

    private Task Send(HttpContext context, string name)
    {
        string file = content.Find(FOLDER, name);
        // Headers can't change once the body is being sent.
        context.Response.Headers.ContentSecurityPolicy = POLICY;
        return ContentEndpoints.Send(context, file);
    }
}
