using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What costs a look is paid by one at a neighbour's postcard. Nobody else advertises here.</summary>
public sealed class AdsManager : IFeature, IAdsManager
{
    private const string TABLE = "ads", POSTCARD_POPUP = "postcardPopup";

    private static readonly string[] greetings =
    [
        "The sun is out, and my bridge holds. Come over!", "I found a shell that looks like you.", "Your island is the talk of the sea!",
        "We had cake. There is a piece left.", "The gulls say hello. So do I.", "I have built a bench. It is for two.",
    ];

    /// <summary>For those who know nobody yet.</summary>
    private static readonly (string Name, string Avatar)[] strangers = [("Mina", "fox"), ("Otto", "bear"), ("Suri", "panda")];
    private static readonly string[] views = ["Beach", "Castle", "Volcano", "OldTown", "Fairground"];

    private readonly Player player;
    private Router router = null!;

    public AdsManager(ShopManager shop, Player player)
    {
        this.player = player;
        shop.AdsManager = this;
    }

    /// <summary>One was seen to its end.</summary>
    public event Action? OnAdView;

    public void OnSceneLoaded(Router router) => this.router = router;

    public async Task<bool> WatchAd(PrizeSource source, string itemId, string prizes)
    {
        if (await router.popUps.FindAsync(POSTCARD_POPUP) is not PostcardPopup card)
        {
            Send(TABLE, "failed_to_show_ad", ("source", source), ("offer_id", itemId), ("reward", prizes), ("adUnit", POSTCARD_POPUP));
            return false;
        }

        (string name, string? avatar) = ChooseSender(card.Luck);
        card.Render(name, avatar, Choose(greetings, card.Luck), card.Host.Assets.GetPicture($"MenuIslands/{Choose(views, card.Luck)}"));
        await router.popUps.OpenAndBlockUntilDeactivated(card);
        if (!card.WasSeen)
            return false;

        Send(TABLE, "ad_closed_and_was_rewarded", ("source", source), ("offer_id", itemId), ("reward", prizes), ("adUnit", POSTCARD_POPUP));
        OnAdView.Raise();
        return true;
    }

    private (string Name, string? Avatar) ChooseSender(Random luck) => player.friendsInfo.Count > 0
        && Choose([.. player.friendsInfo.Values], luck) is { } friend ? (friend.Name ?? "", friend.AvatarStr) : Choose(strangers, luck);

    private static T Choose<T>(T[] from, Random luck) => from[luck.Next(from.Length)];
}
