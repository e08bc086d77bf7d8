using Kestrane.Platform;

namespace Kestrane.Tolvik;

/// <summary>Asks players once what they think of the game, and lets those who like it say so in the store.</summary>
public sealed class RateUs(TitleData titleData, IStoreReview review, Preferences preferences)
{
    private const string CONFIG_KEY = "rate_us_config";
    private const string RATE_US_OPENED = "rate_us_opened";

    public bool HasStore => review.IsSupported;

    public RateConfig GetConfig() => titleData.GetDeserializedValue<RateConfig>(CONFIG_KEY) ?? new RateConfig();

    /// <summary>False once the player has answered, whatever the answer was.</summary>
    public bool CanViewRateUsPopup() => preferences.GetInt(RATE_US_OPENED) == 0;

    public void SetRateUsViewed() => preferences.SetInt(RATE_US_OPENED, 1);

    public Task RequestReview() => review.Request();
}
