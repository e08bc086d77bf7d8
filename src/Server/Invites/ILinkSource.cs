namespace Kestrane.Server;

/// <summary>Makes links that bring a present to one player only. Every class that implements it is found.</summary>
internal interface ILinkSource
{
    IEnumerable<LinksFile.Link> LinksOf(PlayerSession player);
}
