using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Addresses that the server answers beside its procedures. Every class that implements it is found.</summary>
internal interface IEndpoints
{
    void Map(IEndpointRouteBuilder routes);
}
