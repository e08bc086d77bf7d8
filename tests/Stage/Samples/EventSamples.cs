using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class EventSamples
{
    [Sample("Unlock_Popups")]
    public static void FillUnlock(PopUp popup) =>
        popup.Render(SamplePictures.Only("badge", "die"), "8", "", timer: null).Forget("Filling a sample");
}
