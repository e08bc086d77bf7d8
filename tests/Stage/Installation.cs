using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>
/// The game as it is installed on one device, from its first screen on. Each installation has its own clock, and several can use one server.
/// If another one is started with the same data folder, it is the same device.
/// </summary>
public class Installation : HeadlessGame
{
    private readonly SelfExclusionService selfExclusion;

    public Installation(
        StartedServer server, string dataFolder, PlatformServices? platform = null,
        Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) : base(typeof(Client).Assembly, dataFolder)
    {
        Platform = platform ?? new PlatformServices();
        Facebook = new FacebookSignIn(Platform.SocialLogin, Host);
        Client = new Client("furrowmint", server.Address.Host, server.Address.Port, server.Key, false, Host, wrapTransport);
        Player = new Player(Client, TitleData, Facebook, Platform.ProtectedStore, null, Host);
        Login = Open<LoginManager>("login");
        Consents = new ConsentsManager(Platform.ConsentPrompt ?? new ConsentPopups("", () => Login.popups, Host.Preferences), Host);
        selfExclusion = new SelfExclusionService(Client, Player, false, Host);
    }

    public PlatformServices Platform { get; }
    public FacebookSignIn Facebook { get; }
    public Client Client { get; }
    public Player Player { get; }
    public TitleData TitleData { get; } = new();
    public LoginManager Login { get; }
    public ConsentsManager Consents { get; }
    public IInviteManager Invites { get; set; } = new NoInvites();
    public Task LoggingIn { get; private set; } = Task.CompletedTask;

    /// <summary>Starts the login, and runs the game until the login has ended or waits for the player.</summary>
    public void Start(bool checkForNewVersion = false)
    {
        RunFrame();
        LoggingIn = LogIn(checkForNewVersion);
        RunUntil(() => LoggingIn.IsCompleted || Login.popups.OpenPopups.Any(popup => popup.SceneObject.IsActive)
            || Login.login.SceneObject.IsActive);
        ThrowFailure();
    }

    /// <summary>Starts the login, and answers its questions as an adult who wants to play.</summary>
    public void Enter()
    {
        Start();
        while (!LoggingIn.IsCompleted)
        {
            Answer();
            RunUntil(() => LoggingIn.IsCompleted || Login.popups.OpenPopups.Any(popup => popup.SceneObject.IsActive));
        }

        ThrowFailure();
        TitleData.Init(Do(new MetadataManager(Client).GetMetadata).title_data);
        Do(Player.LoadVirtualCurrencies);
        Do(() => Player.Load());
    }

    /// <summary>Accepts the privacy policy, for which the game asks first on every new device.</summary>
    public void AcceptPolicy() => Answer();

    public void ChooseGuest()
    {
        Click(Login.login.GuestButton);
        Run(0.5f);

        // Only new guests are asked a second time.
        if (Login.login.GuestSecondButton.SceneObject.IsActiveInScene)
            Click(Login.login.GuestSecondButton);
        Do(() => LoggingIn);
    }

    /// <summary>Starts work in the game, runs the game until it has ended, and returns its result or throws its exception.</summary>
    public T Do<T>(Func<Task<T>> work)
    {
        // Awaited code continues in the game whose frame ran last.
        RunFrame();
        return this.Await(work());
    }

    public void Do(Func<Task> work) => Do(async () =>
    {
        await work();
        return true;
    });

    public override void Dispose()
    {
        selfExclusion.Dispose();
        Client.Dispose();
        base.Dispose();
    }

    private async Task LogIn(bool checkForNewVersion)
    {
        await Consents.Initialize();
        await Login.Login(
            Client, Player, DeviceInfoProvider.GetDeviceIdentifier(Host.Preferences), Facebook, Platform, Invites, Consents,
            selfExclusion, new NoNotifications(), checkForNewVersion, isProduction: false);
    }

    private void Answer()
    {
        var popup = (DynamicPopup)Login.popups.OpenPopups[0];
        Run(0.5f);
        if (popup is AgePopup age)
            Type(age.input, "30");
        Click(popup.confirmButton!);
        RunUntil(() => !popup.SceneObject.IsActive);
    }

    private void ThrowFailure()
    {
        if (LoggingIn.IsFaulted)
            LoggingIn.GetAwaiter().GetResult();
    }
}
