using System.Security.Cryptography;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>
/// Pictures for games that came without them: all that lie in "Content/files", by their paths without an ending. Games fetch those in
/// "preload" ahead, and the others when something names them.
/// </summary>
internal sealed class FileEndpoints(Content content) : IEndpoints
{
    private static readonly string[] ENDINGS = [".png", ".jpg", ".webp"];

    /// <summary>Paths by the hashes of what is in them.</summary>
    private readonly Lazy<Dictionary<string, (string Name, string Path)>> files = new(() => content.FindAll("files")
        .Where(file => ENDINGS.Contains(Path.GetExtension(file.Path)))
        .GroupBy(file => Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file.Path))))
        .ToDictionary(same => same.Key, same => same.First()));

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/files", () => files.Value.ToDictionary(file => Path.ChangeExtension(file.Value.Name, null), file => file.Key));
        routes.MapGet("/files/{hash}", context => files.Value.TryGetValue((string)context.Request.RouteValues["hash"]!, out var file)
            ? ContentEndpoints.Send(context, file.Path)
            : throw Refusal.NotFound("There is no such file"));
    }
}
