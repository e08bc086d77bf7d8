/*
 * Supplies the screen that a PostcardKit shows as its advert. OnSceneLoaded gives the kit a
 * function that calls Show, which draws a sender and a card at random, fills the popup, waits
 * until it has closed and answers whether the player looked long enough. AdsManager treats that
 * answer like that of any other advert.
 */
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows neighbours' postcards in place of adverts, on platforms without an advertiser.</summary>
internal sealed class Postcards : IFeature
{
    private const string POSTCARD_POPUP = "postcardPopup";

    /// <summary>The texts of the postcards, each with the island in its picture.</summary>
    private static readonly (string Words, string View)[] cards =
    [
        ("The sun is out, and my bridge holds. Come over!", "Beach"), ("I found a coral that looks like you.", "Reef"),
        ("Your island is the talk of the town!", "OldTown"), ("We have made sweets. There are some left.", "Candy"),
        ("The gulls say hello. So do I.", "Harbour"), ("I have built a bench below the apple tree. It is for two.", "Orchard"),
        ("The big wheel turns again. I keep a seat for you!", "Fairground"),
    ];

    /// <summary>Senders for players who have no friends yet.</summary>
    private static readonly (string Name, string Avatar)[] strangers = [("Mina", "rabbit"), ("Otto", "frog"), ("Suri", "panda")];

    private readonly Player player;
    /// <summary>
    /// Null when the platform's adverts come from another kit; this feature then does nothing.
    /// </summary>
    private readonly PostcardKit? post;
    private readonly Random luck;

    public Postcards(PlatformServices platform, Player player, GameHost host)
    {
        (this.player, post, luck) = (player, platform.Ads as PostcardKit, host.Luck.For(nameof(Postcards)));
        post?.Luck = luck;
    }

    public void OnSceneLoaded(Router router) => post?.Screen = () => Show(router.popUps);

    private async Task<bool> Show(Popups popUps)
    {
        PostcardPopup card = await popUps.FindOrThrow<PostcardPopup>(POSTCARD_POPUP);
        (string name, string? avatar) = ChooseSender();
        (string words, string view) = Choose(cards);
        card.Render(name, avatar, words, card.Host.Assets.GetPicture($"MenuIslands/{view}"));
        await popUps.OpenAndBlockUntilDeactivated(card);
        // Read after the popup has closed, when the value is final; it is false if the player
        // closed the card early.
        return card.WasSeen;
    }

    /// <summary>
    /// Takes a random friend, with an empty name if theirs is null, and falls back to a stranger
    /// when there are no friends or the chosen entry is null.
    /// </summary>
    private (string Name, string? Avatar) ChooseSender() => player.friendsInfo.Count > 0
        && Choose([.. player.friendsInfo.Values]) is { } friend ? (friend.Name ?? "", friend.AvatarStr) : Choose(strangers);

    /// <summary>
    /// Needs at least one entry, since an empty array has no index 0. With the seven cards, Next
    /// gives 0 to 6.
    /// </summary>
    private T Choose<T>(T[] from) => from[luck.Next(from.Length)];
}
