using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Endpoints for signing in with a name and a passphrase. They are called before the login, so the caller shows the server's key.</summary>
internal sealed class SignInEndpoints(Gate gate, SignIns signIns, Database database) : IEndpoints
{
    public void Map(IEndpointRouteBuilder routes)
    {
        Map<EnterRequest>(routes, "enter", request => signIns.Enter(request.Device, request.Name, request.Passphrase));
        Map<EnterRequest>(routes, "join", request => signIns.Join(request.Device, request.Name, request.Passphrase));
        Map<ChangeRequest>(routes, "passphrase", request => signIns.ChangePassphrase(request.Token, request.Passphrase));
        Map<EndRequest>(routes, "end", async request =>
        {
            await database.Run(store => SignIns.End(store, request.Token));
            return new { };
        });
    }

    private void Map<T>(IEndpointRouteBuilder routes, string call, Func<T, Task<object>> answer) where T : IFromKnownGame =>
        routes.MapPost("/sign-in/" + call, async context =>
        {
            T? early = default;
            await gate.CheckKey(context, async () =>
            {
                early = await Http.Read<T>(context);
                return await database.Run(early.IsKnown);
            });
            await Http.Write(context, await answer(early ?? await Http.Read<T>(context)));
        });

    private void Map<T>(IEndpointRouteBuilder routes, string call, Func<T, Task<SignedIn>> answer) where T : IFromKnownGame =>
        Map<T>(routes, call, async request => (object)await answer(request));

    /// <summary>Requests from known games are accepted even while the limit for wrong server keys is used up.</summary>
    private interface IFromKnownGame
    {
        bool IsKnown(Store store);
    }

    private sealed record EnterRequest(string Device, string Name, string Passphrase) : IFromKnownGame
    {
        public bool IsKnown(Store store) => Logins.Knows(store, Logins.DEVICE, Device);
    }

    private sealed record ChangeRequest(string Token, string Passphrase) : IFromKnownGame
    {
        public bool IsKnown(Store store) => SignIns.FindAccount(store, Token) != null;
    }

    private sealed record EndRequest(string Token) : IFromKnownGame
    {
        public bool IsKnown(Store store) => SignIns.FindAccount(store, Token) != null;
    }
}
