using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>
/// Deletes all stored data of a player who asks for it. The game opens a page that explains the deletion, with a pass that identifies the
/// player.
/// </summary>
internal sealed class Deletion(Gate gate, Tokens tokens, Friendships friendships) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes) => routes.MapPost("/deletion", Delete);

    [Procedure("GetDeletionPass")]
    public string GetDeletionPass(PlayerSession player) => tokens.Issue(player, Guid.NewGuid().ToString("N"), Token.DELETION, []);

    /// <summary>Deletes the player's rows from all tables, the account included.</summary>
    public static void Remove(Store store, string player)
    {
        const string THEIRS =
            """
            SELECT 'DELETE FROM ' || tables.name || ' WHERE ' || keys."from" || ' = ?1'
            FROM sqlite_master AS tables, pragma_foreign_key_list(tables.name) AS keys WHERE tables.type = 'table' AND keys."table" = 'players'
            """;
        store.Execute("DELETE FROM accounts WHERE id IN (SELECT value FROM identities WHERE player = ?1 AND kind = ?2)", player, Logins.FACEBOOK);
        foreach (string delete in store.Rows(THEIRS, row => row.GetString(0)))
            store.Execute(delete, player);
        store.Execute("DELETE FROM replies WHERE player = ?1", player);
        store.Execute("DELETE FROM players WHERE id = ?1", player);
    }

    private async Task Delete(HttpContext context)
    {
        DeletionRequest request = await Http.Read<DeletionRequest>(context);
        await gate.Enter(tokens.Read(request.Pass, Token.DELETION), player =>
        {
            foreach (string friend in friendships.FriendsOf(player).ToArray())
                friendships.Part(player, friend);
            Remove(player.Store, player.Id);
            return true;
        });
        await Http.Write(context, new { });
    }

    private sealed record DeletionRequest(string Pass);
}
