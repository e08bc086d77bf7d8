namespace Brumedo.Loyalty.Configuration;

/// <summary>What the launcher of the program's page needs of the configuration.</summary>
public interface IWidgetLauncherOptions
{
    string WidgetUrl { get; }
    string CountryCode { get; }
    string StudioCode { get; }
    TimeSpan BrowserDialogOpenTimeout { get; }
}

/// <summary>What the report of a successful login tells.</summary>
public interface IEligibilityEventOptions
{
    string StudioCode { get; }
    string StudioUserId { get; }
}
