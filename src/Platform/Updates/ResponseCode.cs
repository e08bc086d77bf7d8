namespace Vrell.Update;

public enum ResponseCode
{
    OK = 0,
    DeveloperError = 5,
    Error = 6
}
