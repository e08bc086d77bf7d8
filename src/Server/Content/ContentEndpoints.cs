using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.StaticFiles;

namespace Kestrane.Server;

/// <summary>Serves what the game reads before its login, pictures, and the pages to which it sends its players. Nothing here is secret.</summary>
internal sealed class ContentEndpoints(Content content) : IEndpoints
{
    private static readonly string[] FOLDERS = ["configurations", "pages", "pictures"];

    private readonly FileExtensionContentTypeProvider types = new();

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/generate_204", context =>
        {
            context.Response.StatusCode = StatusCodes.Status204NoContent;
            return Task.CompletedTask;
        });
        foreach (string folder in FOLDERS)
            routes.MapGet($"/{folder}/{{name}}", context => Send(context, folder, (string)context.Request.RouteValues["name"]!));
    }

    private async Task Send(HttpContext context, string folder, string name)
    {
        // A name with a path in it is no file's name, so nobody gets out of the folder.
        if (name != Path.GetFileName(name) || content.Find(Path.Combine(folder, name)) is not string file)
            throw Refusal.NotFound("There is no such file");

        context.Response.ContentType = types.TryGetContentType(name, out string? type) ? type : "application/octet-stream";
        await context.Response.SendFileAsync(file);
    }
}
