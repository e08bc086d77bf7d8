using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Maps addresses that the server answers besides its procedures. Every class that implements it is found.</summary>
internal interface IEndpoints
{
    void Map(IEndpointRouteBuilder routes);
}
