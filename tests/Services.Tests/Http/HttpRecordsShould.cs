using System.Text;
using Brumedo.Http;
using Brumedo.Http.Extensions;
using Jorn.Api;
using Jorn.Serialization;
using Kestrane.EventHost;

namespace Kestrane.Services.Tests;

public class HttpRecordsShould
{
    [Fact]
    public void KeepEveryValueOfAHeader()
    {
        HttpRequest request = new HttpRequest(HttpMethod.Get, "").AddHeader("A", "1").AddHeader("A", "2").AddHeader("a", "3");
        Assert.Equal(["1", "2"], request.Headers["A"]);
        Assert.Equal(["3"], request.SetHeader("A", "3").Headers["A"]);
    }

    [Theory]
    [InlineData("text/plain", "text/plain; charset=utf-16", "utf-16")]
    [InlineData("text/plain; charset=", "text/plain; charset=nonsense", "utf-8")]
    [InlineData("text/plain; charset=utf-7", "text/plain; charset=utf-7", "utf-8")]
    public void FindTheEncodingOfABody(string first, string second, string name)
    {
        HttpResponse response = new(200, null, new Dictionary<string, IReadOnlyCollection<string>> { ["content-TYPE"] = [first, second] });
        Assert.Equal(Encoding.GetEncoding(name), response.ResolveEncoding());
    }

    [Theory]
    [InlineData("x?Name=J%C3%B6rg&flag&=v&k=1&K=2&a==b&a=b=c", "name=Jörg k=2 a=b")]
    [InlineData("a=x+y", "a=x+y")]
    [InlineData("  ", "")]
    public void ReadQueries(string query, string expected) =>
        Assert.Equal(expected, string.Join(' ', UriExtensions.ParseQueryString(query, false).Select(pair => $"{pair.Key}={pair.Value}")));

    [Theory]
    [InlineData("http://here/", false, "http://here/?a=x%20y%26&b=")]
    [InlineData("http://here/?c=1", false, "http://here/?c=1&a=x%20y%26&b=")]
    [InlineData("", true, "a=x+y%26&b=")]
    public void WriteQueries(string address, bool isFormData, string expected)
    {
        using UriQueryBuilder builder = new(address, isFormData);
        Assert.Equal(expected, builder.AppendArgument("a", "x y&").AppendArgument("b", "").Build());
    }

    [Fact]
    public void MakeAQueryOfARecord() =>
        Assert.Equal("?number=2&names=a&names=b&level=1", "?" + UriQueryBuilder.Build(new Query(), false));

    /// <summary>Long texts are encoded in parts, and a special character can be at the end of any part.</summary>
    [Fact]
    public void EncodeLongTextsInOnePiece()
    {
        string text = new string('a', 32765) + "😀";
        Assert.Equal(text, UriUtil.Decode(UriUtil.Encode(text, false), false));
    }

    [Theory]
    [InlineData("/a/b", false)]
    [InlineData("http://here/a", true)]
    public void ParseAnAddress(string url, bool isValid) => Assert.Equal(isValid, UriUtil.IsValidUrl(url));

    [Theory]
    [InlineData(200, "{\"Id\":7}", null)]
    [InlineData(200, "", "Failed to parse result.")]
    [InlineData(200, "null", "Failed to parse result.")]
    [InlineData(201, "{}", "Created")]
    [InlineData(204, "", "NoContent")]
    [InlineData(404, "", "Not Found")]
    [InlineData(503, "", "ServiceUnavailable")]
    [InlineData(499, "", "499")]
    public void TakeOnlyStatus200ForASuccess(int status, string content, string? message)
    {
        Api api = new();
        HttpResponseWithStringContent response = new(status, null, null, content);
        if (message is null)
            Assert.Equal(7, api.Read(response).Id);
        else
            Assert.Equal(message, Record.Exception(() => api.Read(response))!.Message);
    }

    [Fact]
    public void KeepRequestsOutOfReportedFailures()
    {
        HttpRequest request = new HttpRequest(HttpMethod.Get, "").AddHeader("Cookie", "accessToken=1");
        string report = new JsonFormatter().Serialize(new ApiResponseException(new HttpResponse(500, request, null)));
        Assert.Contains("Internal server error", report);
        Assert.DoesNotContain("accessToken", report);
    }

    [Theory]
    [InlineData("http://here//", "//path", "http://here/path")]
    [InlineData("/", "path", "/path")]
    public void JoinAddressAndPathWithOneSlash(string address, string path, string expected) =>
        Assert.Equal(expected, new Api(address).Complete(path));

    private sealed class Query
    {
#pragma warning disable CS0414 // The field is read by reflection.
        private readonly int number = 2;
        private readonly string?[] names = ["a", null, "b"];
        private readonly string? missing = null;
        private readonly HttpMethod level = HttpMethod.Post;
#pragma warning restore CS0414
    }

    private sealed record Answer(int Id);

    private sealed class Api(string url = "http://here") : ApiServiceBase(url, new FakeHttpService(), new JsonFormatter())
    {
        public Answer Read(HttpResponseWithStringContent response) => ParseStringResponse<Answer>(response);
        public string Complete(string path) => CompleteUrl(path);
    }
}
