/*
 * Turns the browser's paused requests into PageRequest objects, lets the host answer them, and
 * sends the result back through the dialog. Each one must be fulfilled or refused by its id,
 * because the page waits for it; only closing the page ends that duty.
 */
using System.Text.Json;
using Brumedo.Ludix.Browser.Pages;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>Answers all requests of a page without the network.</summary>
internal sealed class PageRequests(DesktopDialog dialog, IPageHost host, Action<string> log, CancellationToken cancellation)
{
    /// <summary>Answers a request. The browser waits for it.</summary>
    public async Task Answer(string id, PageRequest request)
    {
        PageAnswer? answer = null;
        try
        {
            // Task.Run keeps the host's work off the UI thread.
            answer = await Task.Run(() => host.Answer(request, cancellation), cancellation);
        }
        catch (OperationCanceledException) when (cancellation.IsCancellationRequested)
        {
            // The page was closed, so nobody waits for an answer.
            return;
        }
        catch (Exception error)
        {
            // The query isn't logged, because it may contain secrets.
            log($"Answering {request.Method} {request.Address.GetLeftPart(UriPartial.Path)} failed: {error}");
        }

        if (answer == null)
        {
            // Reached when the host has no answer and when it failed. The page sees a host name
            // that can't be resolved.
            Refuse(id, "NameNotResolved");
            return;
        }

        dialog.Order("Fetch.fulfillRequest", new
        {
            requestId = id,
            responseCode = answer.Status,
            responseHeaders = answer.Headers.Select(header => new { name = header.Key, value = header.Value }),
            body = Convert.ToBase64String(answer.Body)
        });
    }

    public void Refuse(string id, string reason) => dialog.Order("Fetch.failRequest", new { requestId = id, errorReason = reason });

    public static PageRequest Read(JsonElement request)
    {
        // Names of HTTP headers don't depend on case, so neither does the lookup.
        Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
        foreach (JsonProperty header in request.GetProperty("headers").EnumerateObject())
            headers[header.Name] = header.Value.GetString()!;

        using MemoryStream body = new();
        // The body comes as Base64 pieces, which are joined in order. A request without any gets
        // an empty array.
        if (request.TryGetProperty("postDataEntries", out JsonElement parts))
        {
            foreach (JsonElement part in parts.EnumerateArray())
                body.Write(part.GetProperty("bytes").GetBytesFromBase64());
        }

        return new PageRequest(
            request.GetProperty("method").GetString()!, new Uri(request.GetProperty("url").GetString()!), headers, body.ToArray());
    }
}
