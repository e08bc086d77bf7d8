using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Http;

namespace Kestrane.Server;

/// <summary>
/// Tells callers apart, so that one of them can't use up a limit for all. The server itself sees only the proxy in front of it. Without a
/// setting that says where the proxy names the caller, such a header may come from anyone, and all callers count as one.
/// </summary>
internal sealed class Callers(ServerOptions options)
{
    /// <summary>The part of an IPv6 address that a provider gives to one customer. The rest changes as they like.</summary>
    private const int BYTES_OF_CUSTOMER = 6;

    /// <summary>Returns what the caller's addresses have in common; an empty text if the address isn't known.</summary>
    public string Find(HttpContext context)
    {
        // Each proxy adds the address that it sees at the end. What stands before may be made up.
        string named = options.AddressHeader is { Length: > 0 } header ? context.Request.Headers[header].ToString().Split(',')[^1].Trim() : "";
        if (!IPEndPoint.TryParse(named, out IPEndPoint? caller))
            return "";

        IPAddress address = caller.Address.IsIPv4MappedToIPv6 ? caller.Address.MapToIPv4() : caller.Address;
        return address.AddressFamily == AddressFamily.InterNetworkV6
            ? Convert.ToHexString(address.GetAddressBytes(), 0, BYTES_OF_CUSTOMER) : $"{address}";
    }
}
