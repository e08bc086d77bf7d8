using Vrell.Update;

namespace Kestrane.Platform;

/// <summary>The services of the device and of external providers. By default, they are those of a desktop.</summary>
public sealed record PlatformServices
{
    public ISocialLogin SocialLogin { get; init; } = new NoSocialLogin();
    public IAppleSignIn AppleSignIn { get; init; } = new NoAppleSignIn();
    public IProtectedStore ProtectedStore { get; init; } = new NoProtectedStore();
    public ILinks Links { get; init; } = new DesktopLinks();
    public IReminders Reminders { get; init; } = new DesktopReminders(TimeProvider.System);
    public IStoreReview StoreReview { get; init; } = new NoStoreReview();
    public IAppStore AppStore { get; init; } = new NoAppStore();
    public IAdsKit Ads { get; init; } = new PostcardKit();

    /// <summary>Null if the game asks for consent itself.</summary>
    public IConsentPrompt? ConsentPrompt { get; init; }

    /// <summary>Null if the device can't vibrate. A gamepad still can.</summary>
    public IHaptics? Haptics { get; init; }

    /// <summary>Null if the game has no widget on the home screen.</summary>
    public IHomeWidget? HomeWidget { get; init; }

    /// <summary>Null if no store updates the game. Players then get new versions from the server's page.</summary>
    public IVrellAppUpdateManager? AppUpdates { get; init; }

    /// <summary>Null if the device doesn't report its temperature.</summary>
    public IPowerManager? PowerManager { get; init; }

    /// <summary>Null if the device doesn't know its user's age.</summary>
    public IAgeSignals? AgeSignals { get; init; }

    // The marketing services. They are null on desktops, where the game only reports to its own server.
    public IAttributionKit? Singular { get; init; }
    public IAttributionKit? AppsFlyer { get; init; }
    public IAnalyticsKit? Analytics { get; init; }
    public IFraudKit? FraudGuard { get; init; }
    public IPushKit? Push { get; init; }
}
