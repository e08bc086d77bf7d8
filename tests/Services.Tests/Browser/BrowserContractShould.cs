/*
 * Checks the parts of the browser library that work without a browser: the validators of dialogs,
 * the handling of addresses and messages, and the delegate that takes events from iOS. The
 * validators answer by throwing, so their tests record the exception and compare it with the
 * expected one, where null means that the value was accepted. The delegate is fed with JSON by
 * hand, and what its listener hears is collected in a list.
 */
using Browser.Ng;
using Browser.Ng.Dialogs;
using Browser.Ng.Exceptions;
using Browser.Ng.Extensions;
using Browser.Ng.Models;
using Browser.Ng.Validators;
using Brumedo.Ludix.Browser.Ios;
using Kestrane.EventHost;

namespace Kestrane.Services.Tests;

public class BrowserContractShould
{
    /// <summary>
    /// GetType gives the exact type, so a missing color must cause an ArgumentException itself and
    /// not one derived from it, such as ArgumentNullException.
    /// </summary>
    [Theory]
    [InlineData("#12abEF", null)]
    [InlineData("#00000000", typeof(FormatException))]
    [InlineData("#123", typeof(FormatException))]
    [InlineData("112233", typeof(FormatException))]
    [InlineData("", typeof(ArgumentException))]
    [InlineData(null, typeof(ArgumentException))]
    public void AcceptOnlyValidColors(string? color, Type? failure) =>
        Assert.Equal(failure, Record.Exception(() => BrowserDialogValidator.ValidateColor(color))?.GetType());

    /// <summary>
    /// Both ends of the range of dim are valid. With 0.9 by 0, both sizes are too small, and the
    /// message about the width has to win.
    /// </summary>
    [Theory]
    [InlineData(1f, 1f, 0f, null)]
    [InlineData(1f, 1f, 1f, null)]
    [InlineData(0.9f, 0f, 0f, "Dialog's Width cannot be less than 1")]
    [InlineData(1f, 0.9f, 0f, "Dialog's Height cannot be less than 1")]
    [InlineData(1f, 1f, 1.01f, "Dim must be in range [0,1] (Parameter 'dim')")]
    [InlineData(1f, 1f, -0.01f, "Dim must be in range [0,1] (Parameter 'dim')")]
    public void AcceptOnlyValidSizesAndShades(float width, float height, float dim, string? failure) =>
        Assert.Equal(failure, Record.Exception(() =>
        {
            BrowserDialogValidator.ValidateBounds(new Rectangle(0f, 0f, width, height));
            BrowserDialogValidator.ValidateDim(dim);
        })?.Message);

    [Fact]
    public void SplitAddressesAndMessages()
    {
        // Everything from the first question mark on is cut off, so "?a" leaves an empty string.
        Assert.Equal(["a", "", "a"], new[] { "a?b?c", "?a", "a" }.Select(url => url.RemoveQueryParams()));
        // From a Uri, only the path remains, without the host and the port.
        Assert.Equal("/a/b", new Uri("https://host:8443/a/b?c#d").RemoveQueryParams());

        BrowserPostMessageFormatter formatter = new(new JsonFormatter());
        // A string passes as it is, without quotes around it; anything else becomes JSON, and null
        // the word null.
        Assert.Equal(["say \"a\"", "{\"a\":1}", "null"], new object?[] { "say \"a\"", new { a = 1 }, null }.Select(formatter.Format));
        Assert.Equal(
            "Navigation to the URL: u failed with the reason: d", new BrowserNavigationException(new NavigationFailedArgs("u", 1, "d")).Message);
        Assert.Throws<ArgumentNullException>(() => new BrowserNavigationException(null!));
    }

    [Fact]
    public void UnderstandTheOtherPhoneSystem()
    {
        BrowserViewDelegate receiver = new();
        IosBrowserViewDelegate listener = new();
        List<string> heard = [];
        listener.NavigationFailed += failure => heard.Add($"{failure.Url} {failure.ErrorCode} {failure.Description}");
        listener.JsExecutionFailure += (script, error) => heard.Add($"{script} {error}");
        // This handler prevents the navigation and then throws. The prevention has to count, and
        // the exception must not reach the caller.
        listener.Navigating += navigation =>
        {
            navigation.PreventNavigation();
            throw new InvalidOperationException();
        };

        // Without a listener nobody can object, so the navigation goes on.
        Assert.True(receiver.WebViewDidStartNavigating("a"));
        receiver.SetDtoFormatter(new JsonFormatter());
        receiver.SetBrowserViewDelegate(listener);
        Assert.False(receiver.WebViewDidStartNavigating("a"));
        receiver.WebViewDidFailNavigation("""{"url":"a","errorCode":7,"errorDescription":"b"}""");
        receiver.JavaScriptExecutionFailure("""{"script":"c","errorDescription":"d"}""");
        receiver.ClearDelegates();
        // Nobody listens any more, so this event leaves no line in the list below. Its text is
        // still parsed, as the next call shows.
        receiver.WebViewDidFailLoading("{}");
        Assert.ThrowsAny<Exception>(() => receiver.WebViewDidFailLoading("no JSON"));
        Assert.Equal(["a 7 b", "c d"], heard);
    }
}
