using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Collection;

/// <summary>A board on a day with album and chase, for a player who presses every button that comes up.</summary>
internal sealed class CollectorsBoard : PlayedBoard
{
    public const string DAY = "2026-01-21T12:30:00Z";

    public CollectorsBoard(Action<PlayerSession>? prepare = null, params string[] first) : this(new FaultyNetwork(), prepare, first)
    {
    }

    public CollectorsBoard(FaultyNetwork network, Action<PlayerSession>? prepare, params string[] first) : this(network, prepare, First(first))
    {
    }

    public CollectorsBoard(FaultyNetwork network, Action<PlayerSession>? prepare, Dictionary<string, string> content) : base(
        player =>
        {
            player.Level = 14;
            prepare?.Invoke(player);
        },
        wrapTransport: network.Wrap, at: DAY, addFeatures: [typeof(KnownEvents)], content: content) =>
        Router.popUps.OnPopupOpens += id =>
        {
            if (id != "loading")
                Seen.Add(id);
        };

    public List<string> Seen { get; } = [];
    public CardsCollection Cards => Managers.Features.Get<CardsCollection>();

    /// <summary>Gives the player all cards of the album except for these.</summary>
    public static Action<PlayerSession> Almost(params string[] missing) => player => Own(player, Enumerable.Range(1, 9), missing);

    /// <summary>Gives the player all cards of the album and the chase except for these.</summary>
    public static Action<PlayerSession> AlmostWithChase(params string[] missing) => player => Own(player, Enumerable.Range(1, 11), missing);

    /// <summary>Content that puts these outcomes on the first pillars.</summary>
    public static Dictionary<string, string> First(params string[] first) =>
        new() { ["outcomes"] = $$"""{ "first": [{{string.Join(", ", first.Select(id => $"\"{id}\""))}}] }""" };

    public void Win()
    {
        StartBuilding();
        TakeAll();
        AssertEqualBooks();
    }

    public void WinPrize(string item)
    {
        PayPrize(item);
        AssertEqualBooks();
    }

    public void PayPrize(string item)
    {
        Server.GivePrize(Player.GetPlayFabId(), item, "");
        Managers.Prizes.GrantPrizes(Models.Catalog.Find(item)!, "", RewardGainSource.Gae).Forget("Paying a prize");
        TakeAll();
    }

    public void OpenAlbum()
    {
        Click(Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.clickButton!);
        Run(1f);
        TakeAll();
    }

    public void TakeAll()
    {
        Run(0.2f);
        while (true)
        {
            RunUntil(() => IsIdle || FindButton() != null);
            if (FindButton() is { } button)
            {
                Run(0.4f);
                if (button.Exists() && CanClick(button))
                    Click(button);
            }
            else
            {
                Run(1f);
                if (IsIdle && FindButton() == null)
                    return;
            }
        }
    }

    private bool IsIdle => !Board.IsTurnInProgress && !Board.IsGrantingGaeInProgress && Router.popUps.OpenPopupsAmount == 0
        && !Managers.Features.Get<CardArrivals>().IsBusy;

    private Button? FindButton()
    {
        PopUp? front = Router.popUps.OpenPopups.LastOrDefault(popup => popup.SceneObject.IsActiveInScene);
        if (front is JokerCardPopup { chooseButton.IsInteractable: true } jokers)
            return jokers.chooseButton;

        return front switch
        {
            null => null,
            JokerCardPopup => front.SceneObject.GetAllBelow<CardItemSelectable>().FirstOrDefault(item => item.SceneObject.IsActiveInScene)
                ?.SceneObject.GetAllBelow<Button>().FirstOrDefault(CanClick),
            TradingConfirmPopup { collectButton.SceneObject.IsActiveInScene: true } gift => gift.collectButton,
            AreYouSurePopup question => question.confirmButton,
            _ => front.SceneObject.GetAllBelow<Button>().LastOrDefault(CanClick)
        };
    }

    public static void Own(PlayerSession player, IEnumerable<string> cards)
    {
        foreach (string id in cards)
            player.Write(OwnedItem.FEATURE, id, new OwnedItem(id, id, "SeasonalCard", id) { RemainingUses = 1 });
    }

    private static void Own(PlayerSession player, IEnumerable<int> sets, string[] missing) =>
        Own(player, sets.SelectMany(set => Enumerable.Range(1, 9).Select(place => $"card_1{set:00}_{place}")).Except(missing));
}
