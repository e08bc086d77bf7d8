namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>The server's calendar to the second, by which everything is timed that players share.</summary>
    public Task<DateTime> GetServerTime() => Report("Get_Server_Time_failed", async () =>
        Dates.ReadServerDate(await CallProcedure("GetServerTime", null)));
}
