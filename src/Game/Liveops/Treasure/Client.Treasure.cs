namespace Kestrane.Tolvik;

/// <summary>Buried treasures.</summary>
public sealed partial class Client
{
    /// <summary>The player has found everything in the run that she takes part in.</summary>
    public Task<bool> IsFortuneChaseComplete() => Call<bool>("IsFortuneChaseComplete");
}
