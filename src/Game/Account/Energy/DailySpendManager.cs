using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Counts the steps that the player spends in a day, and reports them at the first start on a later day.</summary>
public sealed class DailySpendManager : IDisposable
{
    private const string SPEND_DATE = "spendDate";

    // The misspelt key must stay, because players have it stored.
    private const string SPEND = "Spend${CURRENCY}";
    private const string DATE_FORMAT = "yyyy-MM-dd";
    private const int MIN_ACTIVE_SPEND = 50;

    private readonly Client client;
    private readonly Player player;
    private readonly GameHost host;

    public DailySpendManager(Client client, Player player, GameHost host)
    {
        this.client = client;
        this.player = player;
        this.host = host;
    }

    private bool IsCounting => !player.IsInTutorial && !player.IsInValidatedTutorial && !player.IsInLiteMode;

    /// <summary>Call this after the login.</summary>
    public void Init()
    {
        player.OnStepsChanged.Add(CountSpent);

        string day = host.Preferences.GetText(SPEND_DATE);
        string today = host.Clock.Provider.GetUtcNow().ToString(DATE_FORMAT, CultureInfo.InvariantCulture);
        if (day != "" && (!IsCounting || day == today))
            return;

        int spent = host.Preferences.GetInt(SPEND);
        if (day != "" && spent >= MIN_ACTIVE_SPEND)
            client.DailyStepsSpent(spent, day).Forget("Reporting the steps of a day");

        host.Preferences.SetText(SPEND_DATE, today);
        host.Preferences.Delete(SPEND);
        host.Preferences.Save();
    }

    public void Dispose() => player.OnStepsChanged.Remove(CountSpent);

    private void CountSpent(int change)
    {
        if (!IsCounting || change >= 0)
            return;

        host.Preferences.SetInt(SPEND, host.Preferences.GetInt(SPEND) - change);
        host.Preferences.Save();
    }
}
