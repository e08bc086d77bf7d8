namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>The server's time to the second. Events that players share are timed by it.</summary>
    public Task<DateTime> GetServerTime() => Report("Get_Server_Time_failed", async () =>
        Dates.ReadServerDate(await AskProcedure("GetServerTime", null)));
}
