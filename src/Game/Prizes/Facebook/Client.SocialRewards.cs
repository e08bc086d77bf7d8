namespace Kestrane.Tolvik;

/// <summary>Presents for steps outside the game, such as connecting Facebook.</summary>
public sealed partial class Client
{
    /// <summary>Asks for the present for connecting Facebook. False when none is due; throws when it was given already.</summary>
    public async Task<bool> GrantFacebookReward()
    {
        string reply = await CallForText("GrantFacebookReward");
        return reply.Length == 0 || Json.Read<bool>(reply);
    }
}
