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

    /// <summary>Null where the game asks for consent itself.</summary>
    public IConsentPrompt? ConsentPrompt { get; init; }

    /// <summary>Null where the device itself can't vibrate. A gamepad still can.</summary>
    public IHaptics? Haptics { get; init; }

    /// <summary>Null where the game has no widget on the home screen.</summary>
    public IHomeWidget? HomeWidget { get; init; }

    /// <summary>Null where no store updates the game. Then players get new versions from the server's page.</summary>
    public IVrellAppUpdateManager? AppUpdates { get; init; }

    /// <summary>Null where the device doesn't report its temperature.</summary>
    public IPowerManager? PowerManager { get; init; }

    /// <summary>Null where the device doesn't know its user's age.</summary>
    public IAgeSignals? AgeSignals { get; init; }

    // The marketing services. They are null on a desktop: there, the game reports to its own server only.
    public IAttributionKit? Singular { get; init; }
    public IAttributionKit? AppsFlyer { get; init; }
    public IAnalyticsKit? Analytics { get; init; }
    public IFraudKit? FraudGuard { get; init; }
    public IPushKit? Push { get; init; }
}
