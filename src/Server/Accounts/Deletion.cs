using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>
/// Deletes all stored data of a player who asks for it. The game opens a page that explains the deletion, and asks once more.
/// </summary>
internal sealed class Deletion(PageRequests pages, Friendships friendships) : IEndpoints
{
    private const string PAGE = "deletion";

    public void Map(IEndpointRouteBuilder routes) => routes.MapPost("/deletion", Delete);

    [Procedure("GetDeletionPass")]
    public string GetDeletionPass(PlayerSession player) => pages.Issue(player, PAGE);

    /// <summary>Deletes the player's rows from all tables. Only the account's name stays reserved for a while.</summary>
    public static void Remove(Store store, string player)
    {
        const string THEIRS =
            """
            SELECT 'DELETE FROM ' || tables.name || ' WHERE ' || keys."from" || ' = ?1'
            FROM sqlite_master AS tables, pragma_foreign_key_list(tables.name) AS keys WHERE tables.type = 'table' AND keys."table" = 'players'
            """;
        SignIns.Reserve(store, player);
        foreach (string delete in store.Rows(THEIRS, row => row.GetString(0)))
            store.Execute(delete, player);
        store.Execute("DELETE FROM replies WHERE player = ?1", player);
        store.Execute("DELETE FROM players WHERE id = ?1", player);
    }

    private async Task Delete(HttpContext context)
    {
        await pages.Ask(PAGE, (await Http.Read<DeletionRequest>(context)).Pass, days: 0, player =>
        {
            foreach (string friend in friendships.FriendsOf(player).ToArray())
                friendships.Part(player, friend);
            Remove(player.Store, player.Id);
        });
        await Http.Write(context, new { });
    }

    private sealed record DeletionRequest(string Pass);
}
