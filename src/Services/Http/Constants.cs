namespace Brumedo.Http
{
    public static class Headers
    {
        public const string CacheControl = "Cache-Control";
        public const string UserAgent = "User-Agent";
        public const string AcceptEncoding = "Accept-Encoding";
        public const string ContentEncoding = "Content-Encoding";
        public const string ContentType = "Content-Type";
        public const string ContentMd5 = "Content-MD5";
        public const string Accept = "Accept";
    }

    public static class MediaTypes
    {
        public const string FormUrlEncoded = "application/x-www-form-urlencoded";
        public const string Json = "application/json";
        public const string Xml = "application/xml";
        public const string Text = "text/plain";
    }

    public static class Encodings
    {
        public const string Identity = "identity";
        public const string GZip = "gzip";
        public const string Deflate = "deflate";
    }

    public static class CacheControls
    {
        public const string NoCache = "no-cache";
        public const string NoStore = "no-store";
    }
}

namespace Brumedo.Http.Constants
{
    public static class SdkName
    {
        public const string Value = "Brumedo.Http";
    }

    public static class Version
    {
        public const string Value = "2.8.7";
    }
}
