/*
 * Answers a followed link by looking it up, choosing its present, paying that at most once per
 * player and describing it in the reply. Links come from the content, checked once at
 * construction, and from the link sources, which are asked on each call. The stored mark that a
 * link was followed decides whether a later call still pays.
 */
using Kestrane.Tolvik;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>Gives players the presents of links. Each player gets a link's present once, if they follow the link in time.</summary>
internal sealed class Links(
    Content content, Catalog catalog, EventPrizes prizes, TimeProvider clock, Every<ILinkSource> sources, ILogger<Links> log)
{
    private const string FOLLOWED = "links_followed";
    private const string REWARD = "reward", WIDGET = "widget";

    private readonly List<LinksFile.Link> links = content.Get<LinksFile>("links").Links.FindAll(link => IsSound(link, catalog, log));

    /// <summary>Returns null for a link that doesn't exist.</summary>
    [Procedure("GrantDeeplinkReward")]
    public LinkReply? GrantDeeplinkReward(PlayerSession player, LinkRequest request)
    {
        // Token and destination must both match. The content's links come first, so they win over
        // a source's link with the same pair.
        if (links.Concat(sources.SelectMany(source => source.LinksOf(player)))
            .FirstOrDefault(link => link.Token == request.Token && link.Destination == request.Destination) is not { } link)
            return null;

        PrizeBundle present = link.Contents ?? FindPresent(player, link);
        // Decided before the mark is written, because the reply reports it too. A late or repeated
        // call still gets the present described, but marked as unavailable.
        bool isGiven = link.IsOpen(clock.GetUtcNow()) && !HasFollowed(player, link);
        if (isGiven)
        {
            // Paying comes before marking, so if the payment throws, the link can still be
            // followed again.
            prizes.Pay(player, present, link.MultipliersId);
            player.Write(FOLLOWED, link.Id, true);
        }

        return new LinkReply(link.Id, link.Token, isGiven)
        {
            Start = ServerTime.Text(link.Start ?? DateTimeOffset.UnixEpoch),
            End = ServerTime.Text(link.End ?? DateTimeOffset.MaxValue),
            PrizeId = present.bundle_id,
            Bundles = link.Destination == WIDGET || link.Contents != null
                ? new BundleSet { prize_bundle = present, backup_prize_bundle = present } : null,
            MultipliersId = link.MultipliersId,
            Images = link.Images,
        };
    }

    /// <summary>
    /// The mark hangs on the id, not the token: links that share an id count as one.
    /// </summary>
    public static bool HasFollowed(PlayerSession player, LinksFile.Link link) => player.Read<bool>(FOLLOWED, link.Id);

    private static bool IsSound(LinksFile.Link link, Catalog catalog, ILogger log)
    {
        // The first problem found is the one reported. Only reward links have their tokens
        // checked, and an empty prize or backup is skipped.
        string? problem = link.Destination is not (REWARD or WIDGET) ? $"Links lead to \"{REWARD}\" or \"{WIDGET}\", not to \"{link.Destination}\""
            : link.Destination == REWARD && !link.Token.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
                ? "The token may have letters, digits, hyphens and underscores"
            : ((string[])[link.Prize, link.Backup]).Where(item => item.Length > 0).Select(catalog.FindMissing).OfType<string>().FirstOrDefault();
        if (problem != null)
            log.LogError("A link is left out. links.json, {Link}: {Problem}", link.Id, problem);
        return problem == null;
    }

    /// <summary>
    /// Without a backup the prize is taken unchecked; otherwise the player's valid bundle is chosen
    /// from the two.
    /// </summary>
    private PrizeBundle FindPresent(PlayerSession player, LinksFile.Link link) => link.Backup.Length == 0 ? Bundle(link.Prize)
        : prizes.For(player).GetValidPrizeBundle(new BundleSet { prize_bundle = Bundle(link.Prize), backup_prize_bundle = Bundle(link.Backup) });

    private static PrizeBundle Bundle(string id) => new() { bundle_id = id, virtual_currencies = [] };

    internal sealed record LinkRequest(string Token, string Destination);
}
