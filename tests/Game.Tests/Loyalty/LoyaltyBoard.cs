using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Loyalty;

/// <summary>A board where the loyalty program is on, with a player who has read the news.</summary>
internal sealed class LoyaltyBoard : PlayedBoard
{
    /// <param name="isKnown">Whether the player has been shown the program before.</param>
    /// <param name="images">The program's pictures that the server names.</param>
    public LoyaltyBoard(int level = 17, bool isKnown = false, FaultyNetwork? network = null, int steps = 100, string images = "[]") : base(
        player =>
        {
            player.Level = level;
            if (isKnown)
                new Onboarding().Complete(player);
        },
        device => device.SetInt("hasSeenLiteMode", 1), steps,
        content: new()
        {
            ["title-data"] = $$"""
                { "json": { "loyalty_points_enabled": true,
                  "loyalty_points_configuration": { "ftueMinLevel": 16, "ftueMaxLevel": 17, "images": {{images}} } } }
                """
        },
        events: [], at: "2026-01-10T11:30:00Z", wrapTransport: network == null ? null : network.Wrap) => CloseNews();

    /// <summary>The player's points on the server.</summary>
    public int Points => Server.Look(Player.GetPlayFabId(), Server.Get<Members>().GetStatus).RedeemPoints;

    public void WaitForPopup(string id) => RunUntil(() => Router.popUps.OpenPopups.Any(popup => popup.id == id));
}
