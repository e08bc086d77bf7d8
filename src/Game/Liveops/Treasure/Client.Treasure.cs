namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Asks whether the player has found everything in the current run.</summary>
    public Task<bool> IsFortuneChaseComplete() => Ask<bool>("IsFortuneChaseComplete");
}
