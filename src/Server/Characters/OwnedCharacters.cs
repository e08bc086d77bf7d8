namespace Kestrane.Server;

/// <summary>Stores which characters players own, and which one they play with.</summary>
internal sealed class OwnedCharacters(Catalog catalog) : IItemReceiver
{
    private const string PLAYING = "character";

    /// <summary>All characters, in the order in which the game shows them.</summary>
    private readonly string[] all = [.. catalog.Items.Where(item => item.ItemClass == Catalog.CHARACTER_CLASS).Select(item => item.ItemId)];

    /// <summary>Returns the character that the player plays with. It is empty while the tutorial is still to ask for the first choice.</summary>
    [Procedure("GetCharacter")]
    public string GetCharacter(PlayerSession player) =>
        player.ReadOnlyData[Tutorial.IS_AHEAD] == "true" ? FindChosen(player) ?? "" : PlayingOf(player);

    /// <summary>Returns the character that others see: the one chosen last, or else the first that the player owns.</summary>
    public string PlayingOf(PlayerSession player) => FindChosen(player) ?? all.FirstOrDefault(id => Has(player, id)) ?? all[0];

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

    private string? FindChosen(PlayerSession player) =>
        player.Read<string>(PLAYING) is { } id && catalog.Has(id) && Has(player, id) ? id : null;

    internal sealed record CharacterRequest(string CharacterId);
}
