namespace Kestrane.Server;

/// <summary>Stores which characters players own, and which one they play with.</summary>
internal sealed class OwnedCharacters(Catalog catalog) : IItemReceiver
{
    private const string PLAYING = "character";

    private readonly string first = catalog.Items.First(item => item.ItemClass == Catalog.CHARACTER_CLASS).ItemId;

    /// <summary>Returns the character chosen last. It is empty before the first choice, and the game then uses its first character.</summary>
    [Procedure("GetCharacter")]
    public string GetCharacter(PlayerSession player) =>
        player.Read<string>(PLAYING) is { } id && catalog.Has(id) && Has(player, id) ? id : "";

    /// <summary>Returns the character that others see, also before the first choice.</summary>
    public string PlayingOf(PlayerSession player) => GetCharacter(player) is { Length: > 0 } chosen ? chosen : first;

    /// <summary>Returns the picture by which others know the player: the chosen one, or that of their character.</summary>
    public string FaceOf(PlayerSession player) => player.Avatar.Length > 0 ? player.Avatar : PlayingOf(player);

    [Procedure("UpdateCharacter")]
    public void UpdateCharacter(PlayerSession player, CharacterRequest request)
    {
        if (!Has(player, request.CharacterId))
            throw Refusal.NotFound("The player has no such character");

        player.Write(PLAYING, request.CharacterId);
    }

    /// <summary>Gives the player a character. A second copy changes nothing.</summary>
    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (item.ItemClass == Catalog.CHARACTER_CLASS && !Has(player, item.ItemId))
            player.Write(OwnedItem.FEATURE, item.ItemId, new OwnedItem(item.ItemId, item.ItemId, item.ItemClass, item.DisplayName));
    }

    public static bool Has(PlayerSession player, string id) => player.ReadAll<OwnedItem>(OwnedItem.FEATURE).Values
        .Any(item => item.ItemId == id && item.ItemClass == Catalog.CHARACTER_CLASS);

    internal sealed record CharacterRequest(string CharacterId);
}
