namespace Kestrane.Ombrix;

/// <summary>Remembers which instance of each feature the player has seen last, so that the next one counts as new.</summary>
public static class FeatureSeenTracker
{
    private const string KEY = "SeenFeature_";

    /// <summary>The key that earlier versions have used.</summary>
    private const string OLD_KEY = "LiveopsPopupTracker_";

    public static bool HasSeenFeature(this Preferences preferences, string featureId, string uniqueId)
    {
        string seen = preferences.GetText(KEY + featureId);
        if (seen.Length == 0)
            seen = preferences.GetText(OLD_KEY + featureId);

        return seen.Length > 0 && seen == uniqueId;
    }

    public static void SetFeatureAsSeen(this Preferences preferences, string featureId, string? uniqueId)
    {
        if (uniqueId != null)
            preferences.SetText(KEY + featureId, uniqueId);
    }
}
