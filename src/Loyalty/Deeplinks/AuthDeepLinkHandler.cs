using Browser.Ng.Dialogs;
using Brumedo.Http;
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Extensions;
using Brumedo.Loyalty.Session;

namespace Brumedo.Loyalty.Deeplinks;

internal interface ILoyaltyDeeplinkHandler
{
    bool CanHandle(Uri? deeplink);
    Task HandleAsync(Uri deeplink, CancellationToken cancellation);
}

internal static class DeeplinkParameters
{
    public const string Type = "type";
    public const string HandoffId = "auth_handoff_id";
    public const string RedirectUri = "redirecturl";

    public static Dictionary<string, string> Parse(Uri deeplink) =>
        UriUtil.ParseQueryString(deeplink.OriginalString, isFormData: false);
}

/// <summary>Confirms a login that was started on a web page, and sends the player back to that page.</summary>
internal sealed class AuthDeepLinkHandler(string widgetUrl, ILoyaltyCondition auth, ILoyaltyCondition<string> handoffConfirmation,
    IExternalBrowser externalBrowser, params SessionHandoffType[] types) : ILoyaltyDeeplinkHandler
{
    public bool CanHandle(Uri? deeplink)
    {
        if (deeplink is null)
            return false;

        var query = DeeplinkParameters.Parse(deeplink);
        return query.ContainsKey(DeeplinkParameters.HandoffId) &&
            query.TryGetValue(DeeplinkParameters.Type, out string? wanted) &&
            types.Any(type => type.ToString() == wanted);
    }

    public async Task HandleAsync(Uri deeplink, CancellationToken cancellation)
    {
        await auth.EnsureAsync(cancellation).ConfigureAwait(false);
        var query = DeeplinkParameters.Parse(deeplink);
        string handoffId = query[DeeplinkParameters.HandoffId];
        await handoffConfirmation.EnsureAsync(handoffId, cancellation).ConfigureAwait(false);

        using UriQueryBuilder target = new(GetTarget(query.GetValueOrDefault(DeeplinkParameters.RedirectUri)), isFormData: false);
        externalBrowser.OpenUri(target.AppendArgument(DeeplinkParameters.HandoffId, handoffId).Build());
    }

    // A confirmed handoff gives access to the player's account, so it is only sent to the program's own site.
    private string GetTarget(string? redirect) =>
        Uri.TryCreate(redirect, UriKind.Absolute, out Uri? wanted) && wanted.GetOrigin() == new Uri(widgetUrl).GetOrigin()
            ? wanted.AbsoluteUri
            : widgetUrl;
}
