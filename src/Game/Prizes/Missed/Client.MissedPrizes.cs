namespace Kestrane.Tolvik;

/// <summary>What was paid and not yet seen.</summary>
public sealed partial class Client
{
    public async Task<List<WaitingPrize>> GetWaitingPrizes() => await Ask<List<WaitingPrize>>("GetWaitingPrizes") ?? [];

    /// <summary>The player has seen them.</summary>
    public Task StrikeWaitingPrizes(params string[] ids) => CallForText("StrikeWaitingPrizes", new { ids });
}
