/*
 * Identifies local notifications; the numbers double as reminder ids, so keep their order.
 */
namespace Kestrane.Tarnhold;

public enum LocalNotificationId
{
    BuildItem,
    BuildIsland,
    EnergyRegenerated
}
