/*
 * Uses the shared reveal layout unchanged, under the id packPopup.
 */
namespace Kestrane.Ombrix;

[Asset("packPopup")]
internal sealed class ChestRewardLayout : CardsRevealLayout<ChestRewardPopup>;
