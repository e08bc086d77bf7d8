/*
 * Lists the orientations that a dialog can have; a variable that was never set is Unspecified, as
 * that is 0.
 */
namespace Brumedo.Browser.Contract;

public enum BrowserOrientation
{
    Unspecified = 0,
    Portrait = 1,
    ReversePortrait = 2,
    Landscape = 3,
    FullSensor = 4,
    UserLandscape = 5,
    UserPortrait = 6,
    SensorPortrait = 7,
    Locked = 8,
    LandscapeLeft = 9,
    LandscapeRight = 10,
    AllButUpsideDown = 11
}
