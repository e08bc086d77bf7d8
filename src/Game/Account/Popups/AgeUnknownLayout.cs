/*
 * Reuses the popup of AgeFailedLayout, support button included, with another sentence.
 */
namespace Kestrane.Ombrix;

[Asset("ageFailPlatformPopup")]
internal sealed class AgeUnknownLayout : AgeFailedLayout
{
    protected override string Text => "This device can't tell us that you are 18, so the islands have to wait.";
}
