using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Prizes;

/// <summary>A game that gives prizes to a player, and shows the balances without a board.</summary>
internal sealed class PlayedPrizes : PlayedGame
{
    /// <param name="prepare">Changes the player's record before the game reads it.</param>
    public PlayedPrizes(Action<PlayerSession>? prepare = null, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null)
        : base(wrapTransport)
    {
        Server.Change(Login.playfabResult.PlayerId, player => prepare?.Invoke(player));

        Models = new Models(Client, new PlatformServices(), Host);
        this.Await(Player.AnonymousLogin(DEVICE));
        Tarnhold.Metadata metadata = this.Await(new MetadataManager(Client).GetMetadata());
        foreach (string currency in (string[])["ST", "CN", "GM", "XP"])
            Models.Catalog.AddVcHandler(new CurrencyManager(currency));
        Models.Catalog.Init(metadata.catalog);
        Models.TitleData.Init(metadata.title_data);
        Models.Catalog.InitializeBundleItems();
        Models.VcMultipliers.Init(metadata.vc_multipliers_config!);
        this.Await(Player.LoadVirtualCurrencies());
        this.Await(Player.Load());

        Router = Open<Router>("hud");
        Router.topPanel.Init(Player.virtualCurrency);
        Router.steps.SetValue(Player.GetSteps(), 0);
        Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: false);
        Prizes = new PrizeManager(Player, Models.Catalog);
        Prizes.OnSceneLoaded(Router);
        Calendar = new DailyRewardManger(Client, Player, Models.Catalog, Models.TitleData, Prizes, Host);
        Calendar.OnSceneLoaded(Router);
        this.Await(Calendar.Load());
    }

    public Models Models { get; }
    public Player Player => Models.Player;
    public Router Router { get; }
    public PrizeManager Prizes { get; }
    public DailyRewardManger Calendar { get; }

    /// <summary>Checks that the game, the screen and the server have the same balances.</summary>
    public void CheckBooks() => Books.Check(this, Server, Player, Router);
}
