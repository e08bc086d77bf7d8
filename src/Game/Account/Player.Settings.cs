namespace Kestrane.Tolvik;

/// <summary>Age, notifications and the server's time.</summary>
public sealed partial class Player
{
    private DateTime lastServerTime;
    private float lastServerTimeFetchTimeSinceStartup;

    /// <summary>True when all notifications were switched off.</summary>
    public event Action<bool>? OnGeneralNotificationChange;

    /// <summary>Goes on with the time since the start, whatever is done to the device's clock.</summary>
    public DateTime ServerTime =>
        lastServerTime.AddSeconds(host.Clock.RealTime - lastServerTimeFetchTimeSinceStartup);

    public async Task GetServerTime()
    {
        lastServerTime = await client.GetServerTime();
        lastServerTimeFetchTimeSinceStartup = host.Clock.RealTime;
    }

    public int GetAge() => Age;

    /// <summary>Only the first age counts.</summary>
    public async Task SetAge(int age)
    {
        if (Age != UNKNOWN_AGE)
            return;

        Age = age;
        await client.UpdateAccountMetadata(age);
    }

    public void UpdateSettings(bool isGeneralNotificationsOff, bool isSocialNotificationsOff)
    {
        OnGeneralNotificationChange?.Invoke(isGeneralNotificationsOff);
        client.UpdatePlayerSettings(isSocialNotificationsOff).Forget("Saving the notification settings");
    }

    /// <summary>The player has liked the game's page. The server gives the present once.</summary>
    public async Task ClaimFacebookLikeUsReward()
    {
        IsFacebookLikeUsClaimed = true;
        OnFacebookLikeUsChange?.Invoke(true);
        await client.GrantLikeUsReward();
    }
}
