using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Gives the presents of links, each once to every player who follows it in time.</summary>
internal sealed class Links(Content content, Prizes prizes, TimeProvider clock, Every<ILinkSource> sources)
{
    private const string FOLLOWED = "links_followed";
    private const string WIDGET = "widget";

    private readonly LinksFile file = content.Get<LinksFile>("links");

    /// <summary>Returns null for a link that doesn't exist.</summary>
    [Procedure("GrantDeeplinkReward")]
    public LinkReply? GrantDeeplinkReward(PlayerSession player, LinkRequest request)
    {
        if (file.Links.Concat(sources.SelectMany(source => source.LinksOf(player)))
            .FirstOrDefault(link => link.Token == request.Token && link.Destination == request.Destination) is not { } link)
            return null;

        bool isGiven = link.IsOpen(clock.GetUtcNow()) && !HasFollowed(player, link);
        if (isGiven)
        {
            prizes.Give(player, link.Prize, link.MultipliersId);
            player.Write(FOLLOWED, link.Id, true);
        }

        return new LinkReply(link.Id, link.Token, isGiven)
        {
            Start = ServerTime.Text(link.Start ?? DateTimeOffset.UnixEpoch),
            End = ServerTime.Text(link.End ?? DateTimeOffset.MaxValue),
            PrizeId = link.Prize,
            Bundles = link.Destination == WIDGET ? new PrizeSet { prize_bundle = Bundle(link.Prize), backup_prize_bundle = Bundle(link.Prize) } : null,
            MultipliersId = link.MultipliersId,
        };
    }

    public static bool HasFollowed(PlayerSession player, LinksFile.Link link) => player.Read<bool>(FOLLOWED, link.Id);

    private static PrizeBundle Bundle(string id) => new() { bundle_id = id, virtual_currencies = [] };

    internal sealed record LinkRequest(string Token, string Destination);
}
