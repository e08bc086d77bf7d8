using Vrell.Update;

namespace Kestrane.Platform;

/// <summary>Everything that the device or a vendor supplies. What isn't set is the desktop's own answer.</summary>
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

    /// <summary>Missing where the game asks by itself.</summary>
    public IConsentPrompt? ConsentPrompt { get; init; }

    /// <summary>Missing where the device itself can't be felt. A gamepad still can.</summary>
    public IHaptics? Haptics { get; init; }

    /// <summary>Missing where home screens show nothing of the game.</summary>
    public IHomeWidget? HomeWidget { get; init; }

    /// <summary>Missing where no store updates the game. Then players get new versions from the server's page.</summary>
    public IVrellAppUpdateManager? AppUpdates { get; init; }

    /// <summary>Missing where the device doesn't tell how hot it is.</summary>
    public IPowerManager? PowerManager { get; init; }

    /// <summary>Missing where the device knows nothing of its user's age.</summary>
    public IAgeSignals? AgeSignals { get; init; }

    // What vendors want to know of players. A desktop has none of them: what the game reports goes to its own server alone.
    public IAttributionKit? Singular { get; init; }
    public IAttributionKit? AppsFlyer { get; init; }
    public IAnalyticsKit? Analytics { get; init; }
    public IFraudKit? FraudGuard { get; init; }
    public IPushKit? Push { get; init; }
}
