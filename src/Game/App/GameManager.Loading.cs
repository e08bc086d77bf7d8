using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Telemetry;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The phases of the start. Phases that others don't depend on start early and are awaited late. Each says whether the board needs it: the start
/// ends with a failure in <see cref="Trace"/>, and goes on after one in <see cref="TryTrace"/>.
/// </summary>
public sealed partial class GameManager
{
    private const string CHECK_FOR_NEW_VERSION_KEY = "CheckForNewVersion";
    private const float SECONDS_BETWEEN_TRIES = 60f;

    private TelemetrySpan bootstrap = null!;
    private BootConfigService bootConfigService = null!;
    private BootConfig bootConfig = null!;

    /// <summary>Raised with the error message.</summary>
    public event Action<string>? OnStartLoadingFailed;

    private async Task StartLoading()
    {
        tracer.Init(
            new StartLog(new EventsManagerTelemetryExporter(), Host), DeviceMetricsProviderFactory.Create(gameConfig.Platform, Host), Host);
        tracer.Pause();
        bootstrap = tracer.StartSpan("Bootstrap");
        try
        {
            await BuildManagers();
            loadingScreen.Progress = 0.15f;
            await LogIn();
            if (gameConfig.Orders is { IsDone: false } orders)
                await Obey(orders);
            double startTime = Clock.RealTime;
            using PingProbe ping = new(client!, Host);
            loadingScreen.Progress = 0.4f;
            await LoadSettings();
            loadingScreen.Progress = 0.7f;
            await LoadFeatures(startTime);
            loadingScreen.Progress = 1f;
            loadingCompleted = true;
            bootstrap.End();
        }
        catch (OperationCanceledException)
        {
            bootstrap.EndCancelled();
            throw;
        }
        catch (Exception failure)
        {
            bootstrap.EndError(failure);
            OnStartLoadingFailed.Raise(failure.Message);
            throw;
        }
    }

    private async Task BuildManagers()
    {
        using (tracer.StartSpan(bootstrap, "InitializeCoreObjects"))
        {
            Models = new Models(client!, gameConfig.Platform, Host);
            EventsManager.Instance.Initialize(client!, Models.Player, Host);
        }

        bootConfigService = new BootConfigService(client!.Address, Host);
        bootConfig = await Trace(
            "bootConfigService.GetBootConfig", () => bootConfigService.GetBootConfig(gameConfig.IsProduction));

        var ageGate = new PlatformAgeGateManager(
            loginManager.GetPopups, bootConfig.age_range, gameConfig.Platform, client.Address, Host);
        await Trace("ageGate.CheckForPlatformAgeGate", ageGate.CheckForPlatformAgeGate);
        tracer.Resume();

        PlatformServices platform = bootConfig.attribution.Apply(gameConfig.Platform);
        platform = platform with
        {
            ConsentPrompt = platform.ConsentPrompt ?? new ConsentPopups(bootConfig.consent_rules, () => MainPopups, Host.Preferences),
        };
        await Trace("islandsInfo.Load", async () => await Host.Assets.Load<IslandsInfo>("EnvironmentData/IslandsInfo"));
        using (tracer.StartSpan(bootstrap, "InstantiateManagers"))
            Managers = new Managers(client!, Models, gameConfig, platform, loginManager, soundManager, Host);

        using (tracer.StartSpan(bootstrap, "sdkInit2"))
            StartNavigation();
        Managers.MainMenu.OnExistingUserLoggedIn += () => ReloadScene();
        Managers.MainMenu.OnLoggedOut += () => ReloadScene();
        Managers.Features.Get<PageQuestions>().OnAccountDeleted += () => ReloadScene();
        Managers.Facebook.OnExistingUserLoggedIn += () => ReloadScene();
        Managers.Features.Get<LeaderboardManager>().OnExistingUserLoggedIn += () => ReloadScene();
        Managers.Features.Get<CardTrades>().OnExistingFacebookUserLoggedIn += () => ReloadScene();
        if (gameConfig.TakeLink() is { } link)
            Managers.Features.Get<DeepLinkRouter>().Route(link);
    }

    private async Task LogIn()
    {
        string deviceId = DeviceInfoProvider.GetDeviceIdentifier(Host.Preferences);
        bool checkForNewVersion = gameConfig.IsProduction || Host.Preferences.GetInt(CHECK_FOR_NEW_VERSION_KEY) == 1;

        await Trace("consentsManager.Initialize", Managers!.Consents.Initialize);
        await Trace("loginManager.Login", () => loginManager.Login(
            client!, Models.Player, deviceId, Models.Facebook, gameConfig.Platform, Managers.Features.Get<LinkSenderManager>(), Managers.Consents,
            Managers.SelfExclusion, Managers.Notifications, checkForNewVersion, gameConfig.IsProduction,
            Managers.Features.Get<AttributionManager>().StartTracking));
    }

    private async Task Obey(DeveloperOrders orders)
    {
        DeveloperToolsLayout.Show(Host);
        await orders.Give(client!, Host);

        // The orders have changed the player's data on the server since the login, so log in again.
        if (!await Models.Player.TryFacebookLogin())
            await Models.Player.AnonymousLogin(DeviceInfoProvider.GetDeviceIdentifier(Host.Preferences));
    }

    private async Task LoadSettings()
    {
        Task serverTime = Trace("player.GetServerTime", Models.Player.GetServerTime);
        Task past = Managers!.Notifications.ForgetPast();
        Task friends = TryTrace("player.GetFriendsInfo", async () =>
        {
            await past;
            await Models.Player.GetFriendsInfo();
        });
        Metadata metadata = await Trace("metadataManager.GetMetadata", Managers.Metadata.GetMetadata);
        using (tracer.StartSpan(bootstrap, "TitleCatalogTasks"))
        {
            Models.Catalog.Init(metadata.catalog);
            Models.TitleData.Init(metadata.title_data);
        }

        using (tracer.StartSpan(bootstrap, "catalog.InitializeBundleItems"))
            Models.Catalog.InitializeBundleItems();

        if (bootConfig.allowLiveOpsOverride)
            bootConfigService.UpdateOverride(Models.TitleData);

        await serverTime;
        await friends;
        Managers.Notifications.DataRead = Models.Player.ServerTime;
        using (tracer.StartSpan(bootstrap, "sdkInit3"))
        {
            Models.VcMultipliers.Init(metadata.vc_multipliers_config ?? new());
            Models.Collectables.FetchAll(Models.Catalog);
            Managers.Challenges.Fetch();
            Managers.AutoPlay.Init();
            Models.Game.Init();
            Managers.Slots.Init();
            Managers.DailySpend.Init();
        }

        if (metadata.vc_multipliers_config == null)
            TryLater("the factors of prizes", LoadMultipliers);

        using (tracer.StartSpan(bootstrap, "islandManager.Init"))
            Managers.Islands.Init();
        foreach (IFeature feature in Managers.Features.All)
        {
            using TelemetrySpan? span = feature.InitPhase is { } phase ? tracer.StartSpan(bootstrap, phase) : null;
            feature.Init();
        }

        foreach (IBucketItemHandler handler in Managers.All<IBucketItemHandler>())
            Models.Collectables.AddHandlers(handler);

        loginManager.DisplayGreeting(Models.TitleData);
        using (tracer.StartSpan(bootstrap, "player.LoadAvailableAvatars"))
            Models.Player.LoadAvailableAvatars();
    }

    private async Task LoadFeatures(double startTime)
    {
        List<Task> started =
        [
            .. Managers!.Features.All.Select(feature => feature.LoadPhase is { } phase ? TryTrace(phase, feature.Load) : feature.Load()),
            Trace("bucketManager_Init", LoadOutcomes),
            Trace("environmentManager.Init", Managers.Environment.Init),
            Trace("characters.FetchAll", LoadCharacters),
        ];

        StartRoutine(LoadScene(startTime));
        await TryTrace("player.load", () => Models.Player.Load(Managers.Features.Get<Invite>().JoinedFriends));
        await Trace("player.LoadVirtualCurrencies", Models.Player.LoadVirtualCurrencies);
        await Trace("player.load.LoadLevel", Models.Player.LoadLevel);
        await Trace("wait tasks", () => Task.WhenAll(started));
    }

    /// <summary>The outcomes on pillars depend on the running events and the cards that the game knows, so these are loaded first.</summary>
    private async Task LoadOutcomes()
    {
        await Managers!.Features.Get<LiveopsManager>().WaitForPull();
        await Managers.Features.Get<CollectionManager>().Loading;
        await Managers.Buckets.Init();
    }

    private async Task LoadCharacters()
    {
        IReadOnlyList<HostedItem> inventory = [];
        await TryTrace("Client.GetUserInventory", async () => Models.Characters.TakeOver(inventory = await client!.GetUserInventory()));
        await Models.Characters.FetchAll(inventory, Models.TitleData);
    }

    /// <summary>Until they are known, the game shows smaller prizes than the server gives.</summary>
    private async Task LoadMultipliers()
    {
        Models.VcMultipliers.Init((await Managers!.Metadata.GetMetadata()).vc_multipliers_config
            ?? throw new InvalidOperationException("The server still fails over them"));
        Managers.Turns.SettleSoon();
    }

    /// <summary>Runs a phase that the board can do without. After a failure the game starts, and tries it again until it works.</summary>
    private async Task TryTrace(string phase, Func<Task> work)
    {
        try
        {
            await Trace(phase, work);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            TryLater(phase, work, failure);
        }
    }

    private void TryLater(string phase, Func<Task> work, Exception? failure = null)
    {
        Host.Report($"The game starts without {phase}", failure);
        TryUntilDone(phase, work).Forget($"Repeating {phase}");
    }

    private async Task TryUntilDone(string phase, Func<Task> work)
    {
        for (bool isDone = false; !isDone;)
        {
            await Clock.Delay(SECONDS_BETWEEN_TRIES, UntilDestroyed);
            try
            {
                await work();
                isDone = true;
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Host.Note($"The game still goes without {phase}: {failure.Message}");
            }
        }
    }

    private Task Trace(string phase, Func<Task> work) => tracer.RunAsync(bootstrap, phase, work, UntilDestroyed);
    private Task<T> Trace<T>(string phase, Func<Task<T>> work) => tracer.RunAsync(bootstrap, phase, work, UntilDestroyed);
}
