namespace Vrell.Update;

public record CommonResponse(ResponseCode ResponseCode)
{
    public bool IsSuccessResponse => ResponseCode == ResponseCode.OK;
}
