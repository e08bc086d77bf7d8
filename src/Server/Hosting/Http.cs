using System.Buffers;
using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Kestrane.Server;

/// <summary>Reads and writes bodies in the format of the game's library: JSON texts without a content type.</summary>
internal static class Http
{
    private const int READ_BYTES = 16 * 1024;
    private const int MAX_BYTES = 256 * 1024;

    public static async Task<string> ReadText(HttpContext context)
    {
        using var text = new MemoryStream();
        byte[] buffer = ArrayPool<byte>.Shared.Rent(READ_BYTES);
        try
        {
            bool isTooLarge = false;
            while (await context.Request.Body.ReadAsync(buffer, context.RequestAborted) is > 0 and var count)
            {
                // The rest has to be read too. Otherwise a caller that is still sending would get a lost connection instead of the refusal.
                isTooLarge |= text.Length + count > MAX_BYTES;
                if (!isTooLarge)
                    text.Write(buffer, 0, count);
            }
            if (isTooLarge)
                throw new Refusal(413, 3, "The request is too large");
            return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    public static async Task<T> Read<T>(HttpContext context) => (T)Json.ReadRequest(await ReadText(context), typeof(T));

    public static Task Write<T>(HttpContext context, T value, int status = 200)
    {
        context.Response.StatusCode = status;
        context.Response.ContentType = "application/json; charset=utf-8";
        byte[] body = JsonSerializer.SerializeToUtf8Bytes(value, Json.Options);
        context.Response.ContentLength = body.Length;
        return context.Response.Body.WriteAsync(body).AsTask();
    }

    public static Task WriteError(HttpContext context, int status, long code, string message) =>
        Write(context, new { code, message, error = message }, status);
}
