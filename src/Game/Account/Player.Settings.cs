namespace Kestrane.Tolvik;

/// <summary>Age, notification settings and the server's time.</summary>
public sealed partial class Player
{
    /// <summary>Set until the server has saved the player's latest choice.</summary>
    private const string UNSAVED_SOCIAL_SETTING = "UnsavedSocialNotificationsOff";

    private Task savingSettings = Task.CompletedTask;
    private TimeSpan aheadOfDevice;
    private DateTime lastServerTime;
    private double lastServerTimeFetchTimeSinceStartup;

    /// <summary>True when all notifications were switched off.</summary>
    public event Action<bool>? OnGeneralNotificationChange;

    /// <summary>The server's time, counted on since the last request, so that changes of the device's clock don't matter.</summary>
    public DateTime ServerTime =>
        lastServerTime.AddSeconds(host.Clock.RealTime - lastServerTimeFetchTimeSinceStartup);

    /// <summary>Asks the server for its time. If the server fails, the device's clock has to do.</summary>
    /// <returns>How far the game was behind, because the device was asleep.</returns>
    public async Task<TimeSpan> GetServerTime()
    {
        DateTime now;
        try
        {
            now = await client.GetServerTime();
            aheadOfDevice = now - host.Clock.Provider.GetUtcNow().UtcDateTime;
        }
        catch (Exception failure) when (failure is not OperationCanceledException && !client.IsSessionRevoked)
        {
            host.Report("The server can't tell its time", failure);
            now = host.Clock.Provider.GetUtcNow().UtcDateTime + aheadOfDevice;
        }

        TimeSpan missed = now - ServerTime;
        lastServerTime = now;
        lastServerTimeFetchTimeSinceStartup = host.Clock.RealTime;
        return missed;
    }

    public int GetAge() => Age;

    /// <summary>Does nothing if the age is known already.</summary>
    public async Task SetAge(int age)
    {
        if (Age != UNKNOWN_AGE)
            return;

        Age = age;
        await client.UpdateAccountMetadata(age);
    }

    public void UpdateSettings(bool isGeneralNotificationsOff, bool isSocialNotificationsOff)
    {
        OnGeneralNotificationChange.Raise(isGeneralNotificationsOff);
        host.Preferences.SetInt(UNSAVED_SOCIAL_SETTING, isSocialNotificationsOff ? 1 : 0);
        host.Preferences.Save();
        SaveSettings();
    }

    private void SaveSettings()
    {
        savingSettings = SaveSettingsAfter(savingSettings);
        savingSettings.Forget("Saving the notification settings");
    }

    /// <summary>Saves one after the other, so that the last choice wins. A failed save is retried at the next start.</summary>
    private async Task SaveSettingsAfter(Task previous)
    {
        await previous.WhenOver();
        if (!host.Preferences.Has(UNSAVED_SOCIAL_SETTING))
            return;

        int isOff = host.Preferences.GetInt(UNSAVED_SOCIAL_SETTING);
        await client.UpdatePlayerSettings(isOff == 1);
        if (host.Preferences.GetInt(UNSAVED_SOCIAL_SETTING) == isOff)
            host.Preferences.Delete(UNSAVED_SOCIAL_SETTING);
    }

    /// <summary>The player has liked the game's page. The server gives the present once.</summary>
    public async Task ClaimFacebookLikeUsReward()
    {
        IsFacebookLikeUsClaimed = true;
        OnFacebookLikeUsChange.Raise(true);
        await client.GrantLikeUsReward();
    }
}
