namespace Kestrane.Tolvik;

/// <summary>Presents for a step outside the game.</summary>
public sealed partial class Client
{
    /// <summary>For connecting Facebook. False when there is none; fails when it was given already.</summary>
    public async Task<bool> GrantFacebookReward()
    {
        string reply = await CallForText("GrantFacebookReward");
        return reply.Length == 0 || Json.Read<bool>(reply);
    }
}
