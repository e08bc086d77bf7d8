using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Supplies the data that all analytics events about characters share.</summary>
public interface ICharactersAnalyticsDataHandler
{
    CharactersAnalyticsData GetCurrentAnalyticsDataSnapshot();
}
