namespace Brumedo.Http;

public enum HttpMethod
{
    Get,
    Post,
    Put,
    Delete,
    Patch,
    Options
}
