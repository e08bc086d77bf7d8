/*
 * Maps the POST routes under /sign-in/ onto the account logic in SignIns. Each goes through the
 * private Map, which has the gate read the request, awaits the handler and writes its answer.
 * Entering and joining are looked up by device, the other calls by the account behind their token.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Endpoints for signing in with a name and a passphrase. They are called before the login, so the caller shows the server's key.</summary>
internal sealed class SignInEndpoints(Gate gate, SignIns signIns, Database database, Callers callers) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes)
    {
        // Only this call uses the caller, because tries from unknown devices are counted by
        // caller.
        Map(routes, "enter", FindByDevice, (EnterRequest request, string caller) =>
            signIns.Enter(request.Device, caller, request.Name, request.Passphrase));
        Map(routes, "join", FindByDevice, (EnterRequest request, string _) => signIns.Join(request.Device, request.Name, request.Passphrase));
        // Without sessions the list is empty, so no session token is passed on as one to keep.
        Map(routes, "passphrase", (store, request) => SignIns.FindAccount(store, request.Token),
            (ChangeRequest request, string _) => signIns.ChangePassphrase(request.Token, request.Device, request.Passphrase, request.Sessions ?? []));
        // Ending a token twice deletes nothing the second time and still answers with an empty
        // object.
        Map(routes, "end", (store, request) => SignIns.FindAccount(store, request.Token), async (EndRequest request, string _) =>
        {
            await database.Run(store => SignIns.End(store, request.Token));
            return new { };
        });
    }

    private void Map<TRequest, TAnswer>(
        IEndpointRouteBuilder routes, string call, Func<Store, TRequest, string?> findKnown, Func<TRequest, string, Task<TAnswer>> answer)
        where TRequest : class =>
        routes.MapPost("/sign-in/" + call, async context =>
            await Http.Write(context, await answer(await gate.ReadWithKey(context, findKnown), callers.Find(context))));

    /// <summary>
    /// Null for an unknown device, which may still enter but is refused when joining.
    /// </summary>
    private static string? FindByDevice(Store store, EnterRequest request) => Logins.FindId(store, Logins.DEVICE, request.Device);

    private sealed record EnterRequest(string Device, string Name, string Passphrase);

    private sealed record ChangeRequest(string Token, string Passphrase, string? Device = null, List<string>? Sessions = null);

    private sealed record EndRequest(string Token);
}
