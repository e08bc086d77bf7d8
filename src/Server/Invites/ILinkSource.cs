namespace Kestrane.Server;

/// <summary>Makes links whose present only one player can get. Every class that implements it is found.</summary>
internal interface ILinkSource
{
    IEnumerable<LinksFile.Link> LinksOf(PlayerSession player);
}
