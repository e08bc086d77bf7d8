using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Knows what all reports of the characters have in common.</summary>
public interface ICharactersAnalyticsDataHandler
{
    CharactersAnalyticsData GetCurrentAnalyticsDataSnapshot();
}
