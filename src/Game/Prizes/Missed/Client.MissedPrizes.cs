namespace Kestrane.Tolvik;

/// <summary>Calls for prizes that are paid, but that the player hasn't seen yet.</summary>
public sealed partial class Client
{
    public async Task<List<WaitingPrize>> GetWaitingPrizes() => await Ask<List<WaitingPrize>>("GetWaitingPrizes") ?? [];

    /// <summary>Tells the server that the player has seen these prizes.</summary>
    public Task StrikeWaitingPrizes(params string[] ids) => CallForText("StrikeWaitingPrizes", new { ids });
}
