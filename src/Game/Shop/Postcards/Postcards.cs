using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows neighbours' postcards in place of adverts, on platforms without an advertiser.</summary>
internal sealed class Postcards : IFeature
{
    private const string POSTCARD_POPUP = "postcardPopup";

    private static readonly string[] greetings =
    [
        "The sun is out, and my bridge holds. Come over!", "I found a shell that looks like you.", "Your island is the talk of the sea!",
        "We had cake. There is a piece left.", "The gulls say hello. So do I.", "I have built a bench. It is for two.",
    ];

    /// <summary>Senders for players who have no friends yet.</summary>
    private static readonly (string Name, string Avatar)[] strangers = [("Mina", "fox"), ("Otto", "bear"), ("Suri", "panda")];
    private static readonly string[] views = ["Beach", "Castle", "Volcano", "OldTown", "Fairground"];

    private readonly Player player;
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
        card.Render(name, avatar, Choose(greetings), card.Host.Assets.GetPicture($"MenuIslands/{Choose(views)}"));
        await popUps.OpenAndBlockUntilDeactivated(card);
        return card.WasSeen;
    }

    private (string Name, string? Avatar) ChooseSender() => player.friendsInfo.Count > 0
        && Choose([.. player.friendsInfo.Values]) is { } friend ? (friend.Name ?? "", friend.AvatarStr) : Choose(strangers);

    private T Choose<T>(T[] from) => from[luck.Next(from.Length)];
}
