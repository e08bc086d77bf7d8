using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>An offer whose stock shrinks by the hour. The popup closes when nothing is left.</summary>
public sealed class LimitedOfferPopup : CommercialPopup
{
    [SceneData] internal Badge? bonusValueBadge;

    public readonly SceneEvent OnSaleAvailable = new(), OnSaleUnavailable = new();

    private Timer? activeTimer;
    private string availabilityDisplayFormat = "";

    /// <summary>Called with the offer's id.</summary>
    public Func<string, int>? GetSecondsUntilAvailabilityUpdate { get; set; }
    public Func<string, int>? GetRemainingPurchase { get; set; }

    public override async Task Render(
        Dictionary<string, object?> iapItem, Timer? timer, bool showTos = false, bool useEnergyTime = false, MenuTab? selectedTab = null)
    {
        await base.Render(iapItem, timer, showTos, useEnergyTime, selectedTab);
        availabilityDisplayFormat = TextOf(iapItem["availability_display_format"]);
        LetGo();
        activeTimer = CurrentTimer ?? popupTimer;
        activeTimer?.SetCheckpoint(NumberOf(iapItem, "seconds_before_availability_reduction"));
        activeTimer?.OnCheckpointReached += UpdateTimerCheckpoint;

        ShowRemaining(NumberOf(iapItem, "remaining_purchase_count"));
        int bonus = NumberOf(iapItem, "bonus_value");
        (bonus > 0 ? OnSaleAvailable : OnSaleUnavailable).Raise();
        if (bonus > 0 && bonusValueBadge.Exists())
            bonusValueBadge.Show(bonus, Check(TextOf(iapItem["bonus_value_display_format"])));
    }

    public override void Destroyed()
    {
        LetGo();
        base.Destroyed();
    }

    private void UpdateTimerCheckpoint()
    {
        int seconds = GetSecondsUntilAvailabilityUpdate?.Invoke(iapItemId) ?? 0;
        ShowRemaining(GetRemainingPurchase?.Invoke(iapItemId) ?? 0);
        if (seconds > 0)
            activeTimer?.SetCheckpoint(seconds);
        else
            LetGo();
    }

    private void ShowRemaining(int count)
    {
        if (count < 1)
        {
            Close();
            return;
        }

        if (availability.Exists())
            availability.Text = string.Format(CultureInfo.InvariantCulture, Check(availabilityDisplayFormat), count);
        availability?.Show();
    }

    /// <summary>Checks a format text from the server, as a stray brace in it would keep the offer from opening.</summary>
    private static string Check(string format)
    {
        try
        {
            return format.Length > 0 && string.Format(CultureInfo.InvariantCulture, format, 0).Length > 0 ? format : "{0}";
        }
        catch (FormatException)
        {
            return "{0}";
        }
    }

    private void LetGo()
    {
        activeTimer?.OnCheckpointReached -= UpdateTimerCheckpoint;
        activeTimer = null;
    }
}
