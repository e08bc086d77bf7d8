using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Collection;

/// <summary>A board on a day on which album and chase run, with somebody who presses whatever comes up.</summary>
internal sealed class CollectorsBoard : PlayedBoard
{
    public const string DAY = "2026-01-21T12:30:00Z";

    public CollectorsBoard(Action<PlayerSession>? prepare = null, params string[] first) : this(new FaultyNetwork(), prepare, first)
    {
    }

    public CollectorsBoard(FaultyNetwork network, Action<PlayerSession>? prepare, params string[] first) : base(
        player =>
        {
            player.Level = 14;
            prepare?.Invoke(player);
        },
        wrapTransport: network.Wrap, at: DAY, addFeatures: [typeof(KnownEvents)], content: new() { ["outcomes"] = $$"""{ "first": [{{string.Join(", ", first.Select(id => $"\"{id}\""))}}] }""" }) =>
        Router.popUps.OnPopupOpens += id =>
        {
            if (id != "loading")
                Seen.Add(id);
        };

    /// <summary>The names of all popups that were seen, in their order.</summary>
    public List<string> Seen { get; } = [];
    public CardsCollection Cards => Managers.Features.Get<CardsCollection>();

    /// <summary>Each card but those: as if they had come long ago.</summary>
    public static Action<PlayerSession> Almost(params string[] missing) => player =>
    {
        for (int set = 1; set <= 9; set++)
        {
            for (int place = 1; place <= 9; place++)
            {
                string id = $"card_10{set}_{place}";
                if (!missing.Contains(id))
                    player.Write(OwnedItem.FEATURE, id, new OwnedItem(id, id, "SeasonalCard", id) { RemainingUses = 1 });
            }
        }
    };

    /// <summary>Builds a bridge, and takes all that it leads to.</summary>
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

    /// <summary>As an event would.</summary>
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
}
