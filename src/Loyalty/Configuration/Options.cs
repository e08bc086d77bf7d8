namespace Brumedo.Loyalty.Configuration;

/// <summary>The settings for opening the program's page.</summary>
public interface IWidgetLauncherOptions
{
    string WidgetUrl { get; }
    string CountryCode { get; }
    string StudioCode { get; }
    TimeSpan BrowserDialogOpenTimeout { get; }
}

/// <summary>The settings that are part of the report of a successful login.</summary>
public interface IEligibilityEventOptions
{
    string StudioCode { get; }
    string StudioUserId { get; }
}
