#pragma warning disable IDE1006 // Named as they are sent.
namespace Vantry;

public sealed class PelloryMessageDto
{
    public Dictionary<string, string>? additional_parameters;
    public int seq_number;
    public PelloryEntryDto[] logs = [];
    public string session_id = "";
}

public sealed class PelloryEntryDto
{
    public long timestamp;
    public int thread;
    public string level = "";
    public string tag = "";
    public string message = "";
    public string[] categories = [];
}
