using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Endpoints for signing in with a name and a passphrase. They are called before the login, so the caller shows the server's key.</summary>
internal sealed class SignInEndpoints(Gate gate, SignIns signIns, Database database) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes)
    {
        Map(routes, "enter", (store, request) => KnowsDevice(store, request.Device), (EnterRequest request) => signIns.Enter(request.Device, request.Name, request.Passphrase));
        Map(routes, "join", (store, request) => KnowsDevice(store, request.Device), (EnterRequest request) => signIns.Join(request.Device, request.Name, request.Passphrase));
        Map(routes, "passphrase", (store, request) => KnowsToken(store, request.Token) || KnowsDevice(store, request.Device),
            (ChangeRequest request) => signIns.ChangePassphrase(request.Token, request.Device, request.Passphrase, request.Sessions ?? []));
        Map(routes, "end", (store, request) => KnowsToken(store, request.Token), async (EndRequest request) =>
        {
            await database.Run(store => SignIns.End(store, request.Token));
            return new { };
        });
    }

    private void Map<TRequest, TAnswer>(
        IEndpointRouteBuilder routes, string call, Func<Store, TRequest, bool> isKnown, Func<TRequest, Task<TAnswer>> answer) where TRequest : class =>
        routes.MapPost("/sign-in/" + call, async context => await Http.Write(context, await answer(await gate.ReadWithKey(context, isKnown))));

    private static bool KnowsDevice(Store store, string? device) => !string.IsNullOrEmpty(device) && Logins.Knows(store, Logins.DEVICE, device);

    private static bool KnowsToken(Store store, string? token) => token != null && SignIns.FindAccount(store, token) != null;

    private sealed record EnterRequest(string Device, string Name, string Passphrase);

    /// <param name="Token">Null when the sign-in has run out, while the device still plays the account's island.</param>
    private sealed record ChangeRequest(string Passphrase, string? Token = null, string? Device = null, List<string>? Sessions = null);

    private sealed record EndRequest(string Token);
}
