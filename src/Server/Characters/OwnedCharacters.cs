namespace Kestrane.Server;

/// <summary>Whom each player can play with, and whom they play with now.</summary>
internal sealed class OwnedCharacters(Catalog catalog) : IItemReceiver
{
    private const string PLAYING = "character";

    /// <summary>Whoever was chosen last; empty before that: the first of all plays then.</summary>
    [Procedure("GetCharacter")]
    public string GetCharacter(PlayerSession player) =>
        player.Read<string>(PLAYING) is { } id && catalog.Has(id) && Has(player, id) ? id : "";

    [Procedure("UpdateCharacter")]
    public void UpdateCharacter(PlayerSession player, CharacterRequest request)
    {
        if (!Has(player, request.CharacterId))
            throw Refusal.NotFound("The player has no such character");

        player.Write(PLAYING, request.CharacterId);
    }

    /// <summary>A second one of the same kind is none.</summary>
    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (item.ItemClass == Catalog.CHARACTER_CLASS && !Has(player, item.ItemId))
            player.Write(OwnedItem.FEATURE, item.ItemId, new OwnedItem(item.ItemId, item.ItemId, item.ItemClass, item.DisplayName));
    }

    public static bool Has(PlayerSession player, string id) => player.ReadAll<OwnedItem>(OwnedItem.FEATURE).Values
        .Any(item => item.ItemId == id && item.ItemClass == Catalog.CHARACTER_CLASS);

    internal sealed record CharacterRequest(string CharacterId);
}
